using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Lampwarden.Tests")]
[assembly: InternalsVisibleTo("Lampwarden.Bench")]
