using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>What a player's characteristics give reaches the ships that he launches.</summary>
public sealed class GainTests : IDisposable
{
    const string Ship = "Human_Ranger";

    readonly TestLane lane = new();

    public void Dispose() => lane.Dispose();

    Unit LaunchWith(CharType type, float value)
    {
        var gift = new Characteristic(TalentTechCharProvider.inst, type, value, 0, 0, 1, CharScope.Global,
            TalentTechCharProvider.Remark(), -1, "", false);
        lane.Players[0].globalChars.GetOrCreateNameMatchChars(Ship).Add(gift);
        return lane.Friend(Ship);
    }

    [Fact]
    public void Added_levels_make_the_hull_grow()
    {
        int plain = lane.Foe(Ship, y: 3000).hp;
        Assert.InRange((int)LaunchWith(CharType.CommonLevelAdd, 10).hp, plain * 1.9f, plain * 2.1f);
    }

    [Fact]
    public void A_gain_for_skills_shortens_the_rest_of_the_ships_own_skill()
    {
        var plain = lane.Foe(Ship, y: 3000).skillList.Get(0).cooldown;
        Assert.Equal(plain / 2, LaunchWith(CharType.SkillCooldownReducePoint, 100).skillList.Get(0).cooldown, 0.01f);
    }
}
