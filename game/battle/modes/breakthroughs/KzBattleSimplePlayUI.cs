using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The display over a breakthrough: the boss's name and, from the start line on, a button for each kind of ship.</summary>
public class KzBattleSimplePlayUI : Component
{
    public SceneObject uiBottom, tfButtonGridsNode;
    public Template prefabUnitButton;
    public Text bossName;

    public readonly List<KzBattleSimpleUnitButton> buttons = [];

    protected override void Created() => uiBottom.IsOn = false;

    public void Init(KzBattleSimplePlayerBuild build, CustomUnit unit)
    {
        Object.IsOn = true;
        for (var i = 0; i < build.unitBuildList.Count; i++)
        {
            var button = prefabUnitButton.Copy(tfButtonGridsNode);
            button.Name = "Button.Unit." + build.unitBuildList[i].unitInfo.name;
            buttons.Add(button.Get<KzBattleSimpleUnitButton>());
            buttons[i].Init(build, i);
        }
        bossName.Content = MissionTexts.BossName(KzBattleSimpleMain.instance.mission);
    }

    protected override void Frame()
    {
        if (buttons.Count > 0 && KzBattleSimpleMain.instance.isMainUnitStart) uiBottom.IsOn = true;
    }
}
