using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Lampwarden.Tests")]
