using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A mission on a chapter's map: locked, open or passed. The name of the object above says which one; a few other names
/// make it a flag of the world map.
/// </summary>
public class KzMissionIcon : MapMarker
{
    const string home = "Home", hardModeFlag = "HardModeFlag", endlessFlag = "EndlessFlag", pirateFlag = "Pirate";
    const int bossEvery = 5;
    const float labelGap = 48, labelGapOfOpen = 58, starStep = 40;

    static readonly Color passedColor = new(0.3019608f, 0.8f, 1), openColor = new(1, 0.7f, 0), lockedColor = new(0.56f, 0.64f, 0.72f);
    static readonly Color shadowColor = new(0.3f, 0.33f, 0.4f);

    public WorldText missionName, missionNumber;
    public BoxCollider nameArea;
    public SpriteRenderer[] star = [];
    public SpriteRenderer point, bossIcon;
    public SceneObject goMissionInfo, arrow;
    public Sprite starOn, starOff, pointPassed, pointOpen, pointLocked;

    int labelSide = 1;

    static bool isHardModeOpen => KzWorldData.missionPass.IsPassNormal(DataMissionPass.opensNextDiffcult);

    SceneObject node => Object.Parent;

    /// <summary>The number of the mission; 0 for a flag.</summary>
    int missionId => int.TryParse(node.Name, out var id) ? id : 0;
    int stars => KzWorldData.missionPass.GetStarCount(missionId, -1);

    /// <param name="side">1 to the right of the point, -1 to the left.</param>
    public void TurnLabelTo(int side)
    {
        labelSide = side;
        missionName.Align = missionNumber.Align = side > 0 ? Align.Left : Align.Right;
        var firstStar = side > 0 ? starStep / 2 : starStep / 2 - star.Length * starStep;
        for (var i = 0; i < star.Length; i++) star[i].Object.LocalPosition = star[i].Object.LocalPosition with { X = firstStar + i * starStep };
    }

    public override void Reload()
    {
        if (missionId > 0) ShowMission();
        else missionName.Content = TavoLocalization.GetScene("M" + node.Name);
        if (node.Name == hardModeFlag) ShowHardModeFlag();
    }

    void ShowHardModeFlag()
    {
        foreach (var part in Object.Children) part.IsOn = !KzSetting.isHard;
        point.Color = isHardModeOpen ? Color.White : shadowColor;
        missionNumber.Content = isHardModeOpen ? "" : After(DataMissionPass.opensNextDiffcult);
    }

    void ShowMission()
    {
        var id = missionId;
        var won = stars;
        var isLocked = won < 0;
        var color = isLocked ? lockedColor : won > 0 ? passedColor : openColor;
        point.Sprite = isLocked ? pointLocked : won > 0 ? pointPassed : pointOpen;
        arrow.IsOn = won == 0;
        goMissionInfo.LocalPosition = new Vector3(labelSide * (won == 0 ? labelGapOfOpen : labelGap), 0, 0);    // rings lie around an open one
        missionNumber.Content = KzUtils.GetMissionIdStr(id);
        missionNumber.Color = bossIcon.Color = color;
        missionNumber.Object.LocalPosition = new Vector3(0, isLocked ? 0 : starStep, 0);
        missionName.Object.IsOn = !isLocked;
        missionName.Content = MissionTexts.Name(id);
        bossIcon.Object.IsOn = !isLocked && id % bossEvery == 0;
        bossIcon.Object.LocalPosition = new Vector3(labelSide * (16 * missionNumber.Content.Length + 18), starStep, 0);
        CoverName();
        ShowStars(won, color);
        if (node.Find("AlienUnit") is { } aliens) aliens.IsOn = won < 1;
        if (node.Find("HumanUnit") is { } humans) humans.IsOn = won >= 1;
    }

    // With a mouse one aims at the name as often as at the point.
    void CoverName()
    {
        var width = missionName.Bounds.Size.X / missionName.Object.Scale.X;
        nameArea.size = new Vector2(width, 3 * starStep);
        nameArea.offset = new Vector2(labelSide * width / 2, 0);
        nameArea.Reshape();
    }

    void ShowStars(int won, Color color)
    {
        Tween.Kill(this);
        for (var i = 0; i < star.Length; i++)
        {
            star[i].Object.IsOn = won >= 0;
            star[i].Sprite = i < won ? starOn : starOff;
            star[i].Color = color;
            if (won == 0) star[i].FadeTo(0.5f, 0.5f).Loop(LoopKind.BackAndForth).OnRealTime().Tag(this);
        }
    }

    protected override void Disabled() => Tween.Kill(this);

    protected override void OnTap(Vector2 at)
    {
        if (KzLobbyMain.pageMDManager.callStack.Count > 0) return;    // a briefing is open already
        if (node.Name == home) Refuse("HomeDescOnClick", at);
        else if (node.Name == hardModeFlag) BeginHardMode(at);
        else if (node.Name.StartsWith(pirateFlag) || missionId > 0 && stars >= 0)
        {
            HoldCamera();
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickPlant);
            ShowBattleInfo();
        }
        else if (node.Name != endlessFlag) Refuse("MissionLockedOnClick", at);
    }

    static void BeginHardMode(Vector2 at)
    {
        if (KzSetting.isHard) return;
        if (!isHardModeOpen)
        {
            Refuse("HardModeFlagOnClick", at);
            return;
        }
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickPlant);
        KzWorldMapMain.instance.SwitchHardMode(true);
    }

    public void ShowBattleInfo()
    {
        if (missionId == 0) KzMsgBoxBattlePirateInfo.ShowSubWindow();
        else KzMsgBoxBattleInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Mission, id = missionId, diffcult = KzSetting.diffcultShown });
    }
}

/// <summary>On a mission's node: a touch anywhere on it counts as one on its icon.</summary>
public class KzMissionIconClickHelper : Component, IPointerDown, IPointerUp
{
    KzMissionIcon icon => Object.GetBelow<KzMissionIcon>();

    public void OnPointerDown(PointerEvent data) => icon.OnPointerDown(data);
    public void OnPointerUp(PointerEvent data) => icon.OnPointerUp(data);
}

/// <summary>Something in the way, named after a mission: it goes when that mission is passed.</summary>
public class KzMissionIcon_Front : Component
{
    bool hasStarted;

    protected override void Start()
    {
        hasStarted = true;
        Look();
    }

    // The mission may have been passed since the map was last shown.
    protected override void Enabled()
    {
        if (hasStarted) Look();
    }

    void Look() => Object.IsOn = !KzWorldData.missionPass.IsPass(int.Parse(Name), -1);
}

/// <summary>A ring for a tap on the map, unseen until somebody switches its picture on. No screen uses it at present.</summary>
[Needs(typeof(SpriteRenderer))]
public class KzMissionClickEffect : Component
{
    public KzMissionClickEffect Init(float r, Vector3 p)
    {
        Object.LocalPosition = p;
        Object.LocalScale = new Vector2(r / 256);
        Get<SpriteRenderer>().On = false;
        return this;
    }
}
