using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The signed-in player's roster: all that can be researched, owned or not, by class. Its models are made during the login.</summary>
public class Kz2GenericSourceMainPlayerList : Kz2GenericSourceList, LoadTaskAsync.ILoginTaskAsyncBridge
{
    public readonly List<Kz2GenericSource> lightUnits = [], middleUnits = [], heavyUnits = [];
    public readonly List<Kz2GenericSource> baseSkills = [], turrets = [], baseUnits = [], allGeneric = [];

    protected override IEnumerable<Kz2GenericSource> everything => [.. base.everything, .. baseSkills, .. turrets, .. baseUnits];

    public override void Load(PlayerData player)
    {
        Clear();
        _playerData = player;
        foreach (var research in InfoGenericUnitResearch.researchDict.Values)
        {
            if (ListFor(research) is not { } list) continue;
            var source = NewSource(research.genericType, research.name);
            list.Add(source);
            allGeneric.Add(source);
            if (source.type == GenericType.Unit) allUnits.Add(source);
        }
        baseUnits.Add(NewSource(GenericType.Base, player.playerBase.name));
        ReloadCustomUnits();
    }

    List<Kz2GenericSource> ListFor(InfoGenericUnitResearch research) => research.genericType switch
    {
        GenericType.BaseSkill => baseSkills,
        GenericType.Turret => turrets,
        GenericType.Unit => SimpleUnitDefine.GetDefenceType(research.name) switch
        {
            DefenceType.Light => lightUnits,
            DefenceType.Middle => middleUnits,
            DefenceType.Heavy => heavyUnits,
            _ => null,
        },
        _ => null,
    };

    public override void Clear()
    {
        base.Clear();
        foreach (var list in new[] { lightUnits, middleUnits, heavyUnits, baseSkills, turrets, baseUnits, allGeneric }) list.Clear();
    }

    // ---- looking up ----

    public Kz2GenericSource GetSkillSource(string name) => Named(baseSkills, name);
    public Kz2GenericSource GetTurretSource(string name) => Named(turrets, name);
    public Kz2GenericSource GetGenericUnit(string name) => Named(allGeneric, name);

    public Kz2GenericSource GetUnitInUse(int slot) => GetUnitSource(_playerData.fleetInUse.units[slot]);
    public Kz2GenericSource GetCustomInUse(int slot) => GetCustomUnitSource(_playerData.fleetInUse.customUnits[slot]);
    public Kz2GenericSource GetSkillInUse() => GetSkillSource(_playerData.fleetInUse.skill);
    public Kz2GenericSource GetTurretInUse() => GetTurretSource(_playerData.fleetInUse.turret);
    public Kz2GenericSource GetBase() => baseUnits.FirstOrDefault();

    /// <summary>All items of a type as lists show them: designs in the order they came, the others sorted.</summary>
    public List<Kz2GenericSource> Listed(GenericType type) => type switch
    {
        GenericType.CustomUnit => [.. customUnits],
        GenericType.Unit => Sorted(allUnits),
        GenericType.BaseSkill => Sorted(baseSkills),
        GenericType.Turret => Sorted(turrets),
        _ => [],
    };

    static List<Kz2GenericSource> Sorted(List<Kz2GenericSource> sources) =>
        [.. sources.Order(Comparer<Kz2GenericSource>.Create(Kz2GenericSource.SortOp))];

    // ---- during the login: one model a frame ----

    Routine precreating;

    public void Start(LoadTaskAsync.LoginTaskAsyncResultWait wait)
    {
        List<Kz2GenericSource> sources = [.. allUnits, .. turrets, .. customUnits];
        wait.completeCount = 0;
        wait.totalCount = sources.Count;
        wait.isOK = wait.isComplete = false;
        precreating = ModelExhibitNode.instance.Run(Precreate(sources, wait));
    }

    static IEnumerator Precreate(List<Kz2GenericSource> sources, LoadTaskAsync.LoginTaskAsyncResultWait wait)
    {
        foreach (var source in sources)
        {
            _ = source.unit;
            wait.completeCount++;
            yield return null;
        }
        wait.isOK = wait.isComplete = true;
    }

    /// <summary>The connection is lost. The next login loads another roster, and nobody would put these models away.</summary>
    public void GiveUp() => precreating?.Stop();
}
