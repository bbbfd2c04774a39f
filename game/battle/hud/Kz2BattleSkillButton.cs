using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Casts the fleet's base skill: at a touch, or dragged onto a lane or a point.</summary>
public class Kz2BattleSkillButton : CoolingLaunchButton
{
    static readonly Color castingMask = new(1, 1, 0, 0.4f);

    /// <summary>The fleet's base skill, if it has one.</summary>
    public BaseSkill skill { get; private set; }

    /// <summary>Seconds until the battle is old enough for a skill.</summary>
    [NotAuthored] public float firstCDTimer { get; set; }

    public bool canCast => skill != null && !disable && firstCDTimer <= 0 && skill.GetSkillState() == SkillState.Ready;

    public void Init(Kz2PlayerBuilding building, BaseSkill skill, int faction)
    {
        this.building = building;
        this.skill = skill;
        firstCDTimer = building.firstSkillDelay;
        imageIcon.Sprite = IconOf("GUI/SkillIcon", skill?.name ?? "");
        panelDisable.IsOn = disable |= !building.allowsFlagshipAndSkill;
        Show(Look.Unready, waitingMask, 0);

        MakeMark("SkillCastShow");
        var ring = preview.FirstChild;
        ring.IsOn = skill?.castType == BaseSkill.CastType.Position;
        if (ring.IsOn) ring.LocalScale = new Vector2(skill.castRadius);
    }

    protected override string refusal => skill == null || canCast ? null : "SkillNoReady";

    public override void OnPointerDown(PointerEvent data)
    {
        base.OnPointerDown(data);
        if (canCast && skill.castType == BaseSkill.CastType.Click && !KzBattle.isGameStop) skill.Cast();
    }

    protected override bool TakeUp() => canCast && skill.castType != BaseSkill.CastType.Click;

    protected override void Drop(int lane, Vector2 point)
    {
        skill.castChannel = lane;
        skill.castPosition = point;
        skill.Cast();
    }

    protected override void Frame()
    {
        if (skill == null || disable) return;
        firstCDTimer = Math.Max(firstCDTimer - Clock.Delta, 0);
        NoteReady(canCast);

        if (beginDrag) Show(Look.Lit, activeMask, 1);
        else if (firstCDTimer > 0) Show(Look.Unready, waitingMask, firstCDTimer / building.firstSkillDelay);
        else if (canCast) Show(Look.Lit, activeMask, 0);
        else if (skill.GetSkillState() == SkillState.Cooldown) Show(Look.Unready, waitingMask, skill.GetLeftRatio());
        else Show(Look.Lit, skill.mode is SkillMode.Active or SkillMode.Passive ? castingMask : activeMask, skill.GetLeftRatio());
    }
}
