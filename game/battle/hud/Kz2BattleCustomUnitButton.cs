using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Launches the fleet's next flagship.</summary>
public class Kz2BattleCustomUnitButton : CoolingLaunchButton
{
    /// <summary>How many flagships are left, of how many.</summary>
    public Text textCount;

    (int Id, int Left) shown = (-1, -1);

    public void Init(Kz2PlayerBuilding building, int faction)
    {
        this.building = building;
        MakeMark("UnitBuildShow");
        ShowNext();
        if (disable || !building.allowsFlagshipAndSkill) Disable();
        else Enable();
    }

    public void Disable()
    {
        disable = panelDisable.IsOn = true;
        textCount.Content = "";
        shown = (-1, -1);
        Show(Look.Unready, waitingMask, 0);
    }

    public void Enable() => disable = panelDisable.IsOn = false;

    void ShowNext()
    {
        var next = (Id: building.currentCustomUnitId, Left: building.currentCustomUnitCount);
        if (next == shown) return;
        shown = next;
        textCount.Content = building.customUnitCount == 0 ? "" : $"{next.Left}/{building.customUnitCount}";
        var hull = next.Id < 1 ? "" : KzBattle.player0.customUnits.Get(next.Id)?.GetMainFrameName(KzBattle.player0) ?? "";
        imageIcon.Sprite = IconOf("GUI/PartIcon", hull == "" ? "" : PartDefine.GetIcon(hull));
        preview.GetBelow<SpriteRenderer>(inactiveToo: true).Sprite = imageIcon.Sprite;
    }

    protected override bool isOut => building.isCustomUnitJoined;

    protected override string refusal => building.CanCreateCustomUnit ? null
        : building.isNoneCustomUnit ? "NoFlagship"
        : building.isCustomUnitJoined ? "FlagshipOut" : "SkillNoReady";

    protected override bool TakeUp()
    {
        if (building.CanCreateCustomUnit && !style.FlagshipSoundsAtDrop) KzAudioPlayer.PlayOneShot(KzAudio.UIUnitAdd);
        return building.CanCreateCustomUnit;
    }

    protected override void Drop(int lane, Vector2 point)
    {
        building.CreateCustomUnit(lane, point.X);
        if (style.FlagshipSoundsAtDrop) KzAudioPlayer.PlayOneShot(KzAudio.UIUnitAdd);
    }

    protected override void Frame()
    {
        if (building == null || disable) return;
        ShowNext();
        NoteReady(building.CanCreateCustomUnit);
        if (building.isNoneCustomUnit) Show(Look.Unready, waitingMask, 0);
        else if (building.isCustomUnitJoined || beginDrag) Show(Look.Lit, activeMask, 1);
        else if (building.isCustomUnitReady) Show(Look.Ready, activeMask, 0);
        else Show(Look.Unready, waitingMask, building.custsomUnitRatio);
    }
}
