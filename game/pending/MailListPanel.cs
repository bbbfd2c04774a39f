using Lampwarden.Engine;

namespace Lampwarden.Game;

public class MailListPanel : Component
{
    public void LocalRefresh(DataMail mail) { }
}
