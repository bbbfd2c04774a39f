namespace Lampwarden.Tests.Game;

/// <summary>Writes what is shown in green as "[…]", so that expected texts can be read.</summary>
static class Green
{
    public static string In(string text) => text.Replace("<color=#5BE08AFF>", "[").Replace("</color>", "]");
}
