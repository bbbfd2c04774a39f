using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's home, and around it the ways to the other modes: those against players, or those against the computer.</summary>
public class KzBasePage : LobbyPagePanel
{
    public const string subWindowName_PVP = "PVP", subWindowName_PVE = "PVE";

    /// <summary>Tells which ways are chosen, "PVP" or "PVE", and whether the change is a fade.</summary>
    public static event Action<string, bool> onBaseObjectChange;

    public KzBaseMainPanel mainPanel;

    List<LobbyPageGuideToggleButtonInfo> toggleInfos;
    string chosenSide = "";

    public static void ChangeBaseObjectType(string baseObjectName, bool fade) => onBaseObjectChange?.Invoke(baseObjectName, fade);

    public override void SceneInit()
    {
        base.SceneInit();
        toggleInfos = [Side(subWindowName_PVP), Side(subWindowName_PVE)];
    }

    LobbyPageGuideToggleButtonInfo Side(string name) => new(name, (isOn, byClick) =>
    {
        if (!isOn) return;
        chosenSide = name;
        if (byClick) ChangeSubWindow(name, null);
        ChangeBaseObjectType(name, fade: byClick);
    });

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        // After a battle nobody has noted from which side the player had set out.
        if (!newOpenOrGoBack && subLabel == "") subLabel = chosenSide;
        LobbyPageGuideToggleButtonInfo.SetValue(toggleInfos, subLabel, 0);
        Show(null, toggleInfos, subLabel, null, newOpenOrGoBack, () =>
        {
            _ShowDefaultPageUI();
            if (KzMsgBoxBattlePirateInfo.pageData.Equals(data)) OpenWhenSeen(newOpenOrGoBack, () => KzMsgBoxBattlePirateInfo.ShowSubWindow());
        });
        mainPanel.Init();
        KzMsgBoxUserInfo.CheckStateShow();
    }

    protected override void Frame() => KzCruisePVPDefenceNoticeMainPanel.CheckShow();

    public void OnClickMore() => TavoModalDialogManager.ShowWindow(KzMsgBoxMore.windowName);
    public static ToDoTipsType ToDoCheckMore() => ToDo.When(KzWorldData.HasNewMail);

    public void OnClickShopCruise() => AtSea(() => KzLobbyMain.pageManager.Show("ShopCruise"));
    public void OnClickCruisePVPRecord() => AtSea(() => KzCruisePVPRecordMainPanel.ShowSubWindow());

    static void AtSea(Action open)
    {
        if (!KzUIUtils.CheckLevel(Pointer.Selected.Get<Button>(), ConfigMisc._.CruiseModeOpenLevelCondition)) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        open();
    }
}

/// <summary>Called "PVP" or "PVE", and seen only while that is chosen.</summary>
public class KzBaseObjectChoose : Component
{
    const float fadeTime = 0.15f;

    protected override void Created()
    {
        RendererColorAnimControl.CreateChildrenRendererColorAnimControl(Object);
        KzBasePage.onBaseObjectChange += OnBaseObjectChange;
    }

    protected override void Destroyed() => KzBasePage.onBaseObjectChange -= OnBaseObjectChange;

    // The old places fade first, then the new ones come.
    void OnBaseObjectChange(string baseObjectName, bool fade)
    {
        Tween.Kill(this);
        var isChosen = baseObjectName == Name;
        if (!fade) Appear(isChosen, 0);
        else
        {
            if (!isChosen) Fade(0, fadeTime);
            Tween.After(fadeTime, () => Appear(isChosen, fadeTime)).OnRealTime().Tag(this);
        }
    }

    void Appear(bool isChosen, float time)
    {
        var comesUnseen = !Object.IsOn && time > 0;
        Object.IsOn = isChosen;
        if (isChosen) Fade(1, time, from: comesUnseen ? 0 : -1);
    }

    void Fade(float alpha, float time, float from = -1) => Object.Tell<RendererColorAnimControl, RendererColorAnimControl.Param>(
        new() { startValueFloat = from, endValueFloat = alpha, duration = time, timeIgnore = true },
        static (part, fade) => part.MC_Fade(fade), below: true);
}

public class KzBaseMainPanel : Component
{
    public KzBaseRankCruiseWinPointPanel panelRankCruiseWinPoint;

    public void Init() => panelRankCruiseWinPoint.RequestGet();
}

/// <summary>The player's own place at sea this week, whichever fleet won the points.</summary>
public class KzBaseRankCruiseWinPointPanel : FleetRankBadge
{
    protected override int query => DataUserRank.RankQueryType_Cruise;
    protected override IDataRankItem rank => KzWorldData.rank.GetRank(rankType);
}
