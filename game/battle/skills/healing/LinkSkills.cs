using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Keeps "count" healing beams on the friends of its lane, whatever the cast state: first on the hurt, nearest first, then on
/// the healthy, highest on the field first. No unit is served by two beams.
/// </summary>
public abstract class LinkSkill(float passInterval) : Skill
{
    // A friend is taken a little inside the reach, or the beam would break at once.
    const float linkShareOfReach = 0.9f;

    readonly record struct Candidate(Unit Unit, float Rank);

    readonly List<MedicLink> links = [];
    readonly List<Candidate> hurt = [], healthy = [];
    float timer;

    public float radius;

    /// <summary>Whoever carries a buff of this name has a beam already.</summary>
    protected string buffName = BuffMedicLink.Name;

    protected virtual bool MayServe(Unit friend) => Math.Abs(friend.position.Y) <= KzConst.battleKzStartPosY;

    protected void MakeLinks(string beamName, string anchorName, int hpPerSecond)
    {
        radius = attr.Get("radius");
        for (var left = attr.GetInt("count"); left > 0; left--) links.Add(MakeLink(beamName, anchorName, hpPerSecond));
    }

    protected MedicLink MakeLink(string beamName, string anchorName, int hpPerSecond)
    {
        var anchor = unit.Object.Find(anchorName);
        var link = Mount<MedicLink>(beamName, beamName, anchor != null ? anchor : unit.Object, depth: -0.1f);
        link.Init(unit, hpPerSecond, radius);
        return link;
    }

    protected override void OnInit() => timer = 0;
    protected override void OnStartCast() { }
    protected override void OnEndCast() { }

    // Otherwise a dead medic's beam would leave its mark on the patient, which nobody could serve again.
    protected override void OnFree()
    {
        foreach (var link in links) link.EndLink();
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        if (Pilot == null || !Common.isInBattle || (timer += Clock.Delta) < passInterval) return;
        timer = 0;
        AssignLinks();
    }

    protected virtual void AssignLinks()
    {
        var isAnySpare = false;
        foreach (var link in links) isAnySpare |= !IsHealing(link);
        if (!isAnySpare) return;

        FindCandidates();
        foreach (var link in links)
        {
            if (IsHealing(link) || hurt.Count == 0) continue;
            if (link.inLink) link.EndLink();
            link.Link(TakeFirst(hurt));
        }
        foreach (var link in links)
            if (!link.inLink && healthy.Count > 0) link.Link(TakeFirst(healthy));
    }

    // Whether a beam heals, or is still growing towards a hurt friend. If a growing one counted as free, two hurt friends would take it
    // from each other for ever, and neither would be healed.
    static bool IsHealing(MedicLink link) => link.inMedic || link.inLink && link.target.curHp < link.target.hp;

    void FindCandidates()
    {
        hurt.Clear();
        healthy.Clear();
        foreach (var friend in FriendsInLane)
        {
            if (friend == unit || !IsWithin(linkShareOfReach * radius, friend)) continue;
            if (!MayServe(friend) || friend.buffList.Get(buffName) != null) continue;
            if (friend.curHp < friend.hp) hurt.Add(new Candidate(friend, Vector2.DistanceSquared(unit.position, friend.position)));
            else healthy.Add(new Candidate(friend, -friend.position.Y));
        }
    }

    static Unit TakeFirst(List<Candidate> candidates)
    {
        var first = 0;
        for (var i = 1; i < candidates.Count; i++)
            if (candidates[i].Rank < candidates[first].Rank) first = i;
        var friend = candidates[first].Unit;
        candidates.RemoveAt(first);
        return friend;
    }
}

/// <summary>A medic ship's beams. The smallest craft are not worth one.</summary>
public class SkillMedicLink() : LinkSkill(0.5f)
{
    protected override void OnNew() => MakeLinks("MedicLink", "MedicPoint", attr.GetInt("hpRecoverPerSec"));

    protected override bool MayServe(Unit friend) =>
        friend.defenceType != DefenceType.Mini && !KzBattle.IsOutOfBattleFieldMax(friend.position, 0);
}

public class SkillPartMedicLinkModule() : LinkSkill(0.25f)
{
    protected override void OnNew() => MakeLinks("MedicLink", "MedicPoint", attr.GetInt("hpRecoverPerSec"));
}

/// <summary>Beams of any kind that the table names. No ship has this skill at present.</summary>
public class SkillLink() : LinkSkill(0.5f)
{
    protected override void OnNew()
    {
        buffName = attr.info.GetStr("buffName", "");
        MakeLinks(attr.info.GetStr("linkName", ""), "LinkPoint", attr.GetInt("value"));
    }
}

/// <summary>One beam, for the boss that its pilot was told to escort, and for nobody else.</summary>
public class SkillMedicLinkToBoss() : LinkSkill(0.25f)
{
    public Unit boss;
    MedicLink link;

    protected override void OnNew()
    {
        radius = attr.Get("radius");
        link = MakeLink("MedicLink", "MedicPoint", attr.GetInt("hpRecoverPerSec"));
    }

    protected override void OnFree()
    {
        link.EndLink();
        boss = null;
    }

    protected override void AssignLinks()
    {
        if (boss != null && boss.isAlive && !link.inLink) link.Link(boss);
    }
}
