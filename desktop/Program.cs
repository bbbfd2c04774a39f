return Lampwarden.Desktop.Play.Run(args);
