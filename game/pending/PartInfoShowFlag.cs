namespace Lampwarden.Game;

[Flags] public enum PartInfoShowFlag { None = 0, MainframeInfo = 16 }
