using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Gives its label other words on the server inside the game, where an account never leaves this machine.</summary>
public class TextWhenAlone : Component
{
    public string instead = "";

    protected override void Created()
    {
        if (HomeServer.IsInUse) Get<TextLocalize>().text = instead;
    }
}
