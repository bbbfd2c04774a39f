using Lampwarden.Framework;

namespace Lampwarden.Game;

public class QuestMainPanel : TavoMultiPageFrame2
{
    // PENDING(economy)
    public void Show() { }
}
