using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>What a player's characteristics give reaches the ships that they launch.</summary>
public sealed class GainTests : IDisposable
{
    const string Ship = "Human_Ranger";

    readonly TestLane lane = new();

    public void Dispose() => lane.Dispose();

    static Characteristic Gift(CharType type, float value) =>
        new(TalentTechCharProvider.inst, type, value, CharScope.Global, TalentTechCharProvider.Remark(), -1, "");

    Unit LaunchWith(CharType type, float value)
    {
        lane.Players[0].globalChars.GetOrCreateNameMatchChars(Ship).Add(Gift(type, value));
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

    [Fact]
    public void Flagships_gain_levels_and_skills_too()
    {
        const string flagship = "Human_S0308_1", volley = "TorpedoRing";
        var plain = lane.Flagship(0, flagship);    // of one player, so both have the same parts
        lane.Players[0].globalChars.commonChars.AddRange([Gift(CharType.CommonLevelAdd, 10), Gift(CharType.SkillCooldownReducePoint, 25)]);
        var gifted = lane.Flagship(0, flagship);
        Assert.InRange(gifted.hp, plain.hp * 1.9f, plain.hp * 2.1f);
        Assert.InRange(gifted.skillList.Get(volley).cooldown, 1, plain.skillList.Get(volley).cooldown - 2);
    }

    [Fact]
    public void A_base_skill_takes_what_is_given_to_its_name()
    {
        var chars = lane.Players[0].globalChars;
        chars.GetOrCreateUnitNameChars("BaseLaser").Add(Gift(CharType.SkillAttrAddPercent, 20));
        chars.GetOrCreateUnitNameChars("BaseBigBomb").Add(Gift(CharType.SkillAttrAddPercent, 30));
        var part = new VirtualPartProperty(1, 0);
        part.ApplyGlobalChar(lane.Players[0], "BaseLaser");
        Assert.Equal(20, part.charList.GetCharGainFloat(CharType.SkillAttrAddPercent));
    }
}
