using Lampwarden.Framework;

namespace Lampwarden.Game;

public class ForgeMainPanel : TavoMultiPageFrame2
{
    // PENDING(economy)
    public void Init() { }
    public void InitReset() { }
    public void InitPage(string typeName, string forgeName) { }
}
