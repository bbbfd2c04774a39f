using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The VIP levels, a plate for each.</summary>
public class KzVipPage : LobbyPagePanel
{
    public KzVipMainPanel mainPanel;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        mainPanel.Init();
    }
}

public class KzVipMainPanel : TavoPageSwitchView
{
    static int levelCount => ConfigPrivilege._.VipLevelMaxLevel;

    public void Init()
    {
        Init(levelCount);
        // Points come from quests, and only the server counts them.
        KzWorldData.topUp.Pull().AddRspSucc(_ =>
        {
            if (!IsDestroyed) Reload(levelCount);
        });
    }

    protected override void OnInitPage(int pageIndex, SceneObject page)
    {
        var plate = page.Get<KzVipLevelPanel>();
        if (pageIndex >= 0 && pageIndex < levelCount) plate.Init(pageIndex + 1);
        else plate.InitEmpty();
    }
}
