namespace Lampwarden.Game;

/// <summary>PENDING(lessons): once the first battle is written, this goes, and KzLobbyMain.Open no longer asks it.</summary>
static class BootLesson
{
    public static bool isWritten => false;
}
