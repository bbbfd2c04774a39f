using System.Globalization;

// An environment variable can bring back the machine's own way of writing numbers. The tables have theirs.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
Lampwarden.Engine.Log.PrintsNotes = false;    // a good start says nothing
return Lampwarden.Desktop.Play.Run(args);
