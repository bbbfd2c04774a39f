Lampwarden.Engine.Log.PrintsNotes = false;    // a good start says nothing
return Lampwarden.Desktop.Play.Run(args);
