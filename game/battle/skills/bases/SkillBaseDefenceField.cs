using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>Sends a raft with a large shield down a lane, and hurries every ship of its side that is in that lane or enters it.</summary>
[GivesBuffs(typeof(BuffSpeedUp))]
public class SkillBaseDefenceField() : BaseSkill(CastType.Channel)
{
    const string defenceFieldUnitName = "Human_DefenceField", effectName = "DefenceFieldSpeedUp";
    const float effectDepth = 10;

    float lifeTimeAfterArrive;
    Unit raft;
    ParticleSystem wind;
    bool inCast;

    // The aim may be set anew while the cast still runs.
    int hurriedLane;

    ref KzUnitCreatedDelegate OnUnitOfMySide => ref isPlayer0 ? ref KzBattle.onUnitCreatedPlayer0 : ref KzBattle.onUnitCreatedEnemy1;

    protected override void OnNew()
    {
        base.OnNew();
        lifeTimeAfterArrive = attr.Get("lifeTimeAfterArrive");
        if (TavoResourceManager.instance.LoadAsset<Template>("Model/Effect", effectName) is not { } template) return;
        wind = Keep(template.Copy()).GetBelow<ParticleSystem>();
        wind.Stop();
    }

    public override void ApplySkillAttrToUnitAttr() =>
        PassBonusTo(defenceFieldUnitName, ShieldDefenceAddPercent, ShieldHpAddPercent, HpAddPercent, DefenceAddPercent);

    protected override void OnStartCast()
    {
        if (!IsLaneBattle) return;
        inCast = true;
        hurriedLane = castChannel;
        OnUnitOfMySide += OnUnitCreated;
        foreach (var pilot in KzBattle.chlUnits[playerId][castChannel])
            if (pilot != null && !pilot.unit.isDie) Hurry(pilot.unit);    // even those that are still on their entry run

        raft = Send(defenceFieldUnitName, castChannel);
        if (raft != null) raft.Get<KzUnitAI_DefenceField>().InitDefenceField(lifeTimeAfterArrive);

        Kz2BattleMain.instance.channelIndictor[hurriedLane].Show(isPlayer0);
        if (wind == null) return;
        wind.Object.Root.Position = new Vector3(BehindBase(LaneX, 400), effectDepth);
        wind.Object.Root.Up = Forward;
        wind.Play();
    }

    void OnUnitCreated(Unit friend, int lane)
    {
        if (lane == hurriedLane) Hurry(friend);
    }

    void Hurry(Unit friend) => Buff.Give(friend, this, "SpeedUp");

    public override void OnUpdate()
    {
        if (inCast && (raft == null || raft.isDie)) Cancel();
        base.OnUpdate();
    }

    protected override void OnEndCast()
    {
        if (!inCast) return;
        inCast = false;
        OnUnitOfMySide -= OnUnitCreated;
        if (wind != null) wind.Stop();
        if (IsLaneBattle) Kz2BattleMain.instance.channelIndictor[hurriedLane].Hide();
    }
}
