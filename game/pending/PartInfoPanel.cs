using Lampwarden.Engine;

namespace Lampwarden.Game;

public class PartInfoPanel : Component { public void Show(DataPart partData, object userData, object[] buttonInfos, PartInfoShowFlag flag, string remark) { } }
