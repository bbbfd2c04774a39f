using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The hangar of a carrier: a stock of craft that its pilot launches and that come back to it. A lost one is replaced after
/// "unitRenewDuration". It has no cast states.
/// </summary>
public class SkillSummonUnit : Skill
{
    const string plainAI = "KzUnitAI", summonedAI = "KzUnitAI_Summoned";
    const float craftDepth = -0.8f;    // over the deck that it starts from

    // With its life: a craft that was shot down may fly for another carrier a frame later.
    readonly List<(Unit Unit, int Life)> launched = [];
    protected SceneObject[] summonPoints;
    bool destoryUnitOnDie, randomPoint;
    float unitRenewDuration, unitSummonDuation, delay, renewTimer, summonTimer;
    int nextPoint;

    public string craftName { get; private set; }
    public int maxCount { get; private set; }

    /// <summary>How many craft are in the hangar.</summary>
    public int unitLeftCount { get; private set; }

    protected override void OnNew()
    {
        mode = SkillMode.Special;
        craftName = $"{unit.unitName.Split('_')[0]}_{attr.info.GetStr("unitSummonSubType", "")}";
        destoryUnitOnDie = attr.info.GetBool("destoryUnitOnDie", true);
        randomPoint = attr.info.GetBool("randomPoint", false);
        delay = attr.info.GetFloat("delay", 10);
        maxCount = attr.GetInt("maxCount");
        unitRenewDuration = attr.Get("unitRenewDuration", 1);
        unitSummonDuation = attr.Get("unitSummonDuation", 0.5f);
        summonPoints = [.. WithAllBelow(unit.Object).Where(point => point.Name.StartsWith("Summon")).DefaultIfEmpty(unit.Object)];
    }

    static IEnumerable<SceneObject> WithAllBelow(SceneObject top) =>
        top.Children.Where(child => child.IsOn).SelectMany(WithAllBelow).Prepend(top);

    protected override void OnInit()
    {
        launched.Clear();
        unitLeftCount = maxCount;
        renewTimer = unitRenewDuration;
        summonTimer = 0;
        nextPoint = 0;
        HoldBack(delay);
    }

    public override void OnUpdate()
    {
        ForgetLost();
        if (launched.Count + unitLeftCount < maxCount && (renewTimer -= Clock.Delta) < 0)
        {
            renewTimer += unitRenewDuration;
            unitLeftCount++;
        }
        summonTimer = Math.Max(0, summonTimer - Clock.Delta);
        base.OnUpdate();
    }

    protected override void OnFree()
    {
        if (!destoryUnitOnDie) return;
        ForgetLost();
        foreach (var (craft, _) in launched) craft.curHp = 0;
        launched.Clear();
        unitLeftCount = 0;
    }

    void ForgetLost() => launched.RemoveAll(static craft => craft.Unit == null || craft.Unit.isDie || craft.Unit.life != craft.Life);

    /// <summary>Launches if it may. Returns the craft, of a wave the last; else null.</summary>
    public virtual Unit Summon()
    {
        if (!TakeFromStock(1)) return null;
        var point = randomPoint ? TavoRandom.Range(0, summonPoints.Length) : nextPoint;
        nextPoint = (point + 1) % summonPoints.Length;
        return Launch(summonPoints[point]);
    }

    /// <summary>A craft has flown home and is in stock again at once.</summary>
    public virtual void Unsummon(Unit craft)
    {
        if (launched.Remove((craft, craft.life))) unitLeftCount++;
        craft.Free();
    }

    protected bool TakeFromStock(int count)
    {
        if (unitLeftCount < count || summonTimer > 0 || !allowCast) return false;
        unitLeftCount -= count;
        summonTimer = unitSummonDuation;
        ShowUse();
        return true;
    }

    protected Unit Launch(SceneObject point)
    {
        var side = unit.playerId;
        var lane = Pilot.channel;
        var craft = UnitManager.CreateSimpleUnitSummoned(unit.player, craftName, unit.level, unit.star, unit);
        craft.ResetPosition(point.Position2, side == 1 ? 180 : 0);
        craft.Object.Position = new(craft.position, craftDepth);

        var ownAI = KzUnitConfigDefine.Get(craftName)?.ai ?? plainAI;
        var pilot = KzUnitAI.Create(craft, ownAI == plainAI ? summonedAI : ownAI);
        pilot.Init(KzBattle.GetBase(1 - side, lane), side, lane, unit);
        KzBattle.Join(pilot);
        launched.Add((craft, craft.life));
        return craft;
    }
}

/// <summary>Launches only whole waves, a craft from every point. No ship has this skill at present.</summary>
public class SkillSummonUnitMulti : SkillSummonUnit
{
    public override Unit Summon()
    {
        if (!TakeFromStock(summonPoints.Length)) return null;
        Unit last = null;
        foreach (var point in summonPoints) last = Launch(point);
        return last;
    }
}
