/*
 * Plays one running battle through and casts three base skills in it, checking that the help of
 * each is there while it lasts and gone afterwards. Cast hands the skill to the battle, aims it
 * and triggers it, and WholeGame.Run lets time pass. The first two skills end when the unit they
 * brought in dies, the third when it is freed. All steps share the same battle, so their order
 * matters.
 */
using System.Numerics;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Game;

/// <summary>The base skills that need the battle's own scene: its spawning, its lanes and its economy.</summary>
public class BaseSkillInBattleTests
{
    static Kz2BattleMain Battle => WholeGame.Battle;

    static BaseSkill Cast(string name, int way = 0, Vector2 point = default)
    {
        // The lane and the point have to be set between creation and Cast, which takes no
        // arguments.
        var skill = Battle.player0Skill = Battle.CreateBaseSkill(new SkillInfo(name, new VirtualPartProperty(1, 0), 0, 0, -1, ""), 0);
        (skill.castChannel, skill.castPosition) = (way, point);
        Assert.True(skill.Cast());
        return skill;
    }

    static Unit Ship(int way) => Battle.CreateUnit(0, new DataGenericUnit("Human_Tank", 1, 0), way, 0, true, 0, true);
    static Unit Own(string name) => UnitManager.GetUnits(0).FirstOrDefault(unit => unit.unitName == name && unit.isAlive);
    static bool IsHurried(Unit unit) => unit.buffList.Get("BaseDefenceField") != null;

    [Fact]
    public void The_field_the_guard_and_the_yards_work_until_their_cast_ends()
    {
        using var game = new WholeGame();
        game.Enter(4);

        var (early, elsewhere) = (Ship(2), Ship(1));
        var field = Cast("BaseDefenceField", way: 2);
        WholeGame.Run(2);
        // Ship(2) and Ship(0) are built inside this check, so it covers ships that join after the
        // cast as well as the one already waiting in lane 2.
        Assert.Equal((true, true, false, false), (IsHurried(early), IsHurried(Ship(2)), IsHurried(elsewhere), IsHurried(Ship(0))));
        Assert.True(Battle.channelIndictor[2].show);
        Own("Human_DefenceField").Die();
        WholeGame.Run(0.1f);
        Assert.Equal((SkillState.Cooldown, false, false), (field.GetSkillState(), IsHurried(Ship(2)), Battle.channelIndictor[2].show));

        var point = new Vector2(-700, -900);
        var post = Cast("BaseShootGuard", point: point);
        WholeGame.Run(6);
        var guard = Own("Human_ShootGuard");
        Assert.InRange(Vector2.Distance(guard.position, point), 0, 80);
        Assert.Equal(0, guard.channel);
        guard.Die();
        WholeGame.Run(0.1f);
        Assert.Equal(SkillState.Cooldown, post.GetSkillState());

        var economy = Battle.player0Building;
        (economy.point, var plainSpeed) = (0, economy.buffRecoverSpeedAdd);
        var yards = Cast("BasePointAdd");
        Assert.Equal(yards.attr.GetInt("pointAdd"), economy.point);
        Assert.Equal(plainSpeed + yards.attr.Get("recoverAdd"), economy.buffRecoverSpeedAdd);
        yards.Free();
        // Free has to take back what the cast added; the tolerance allows for rounding when a
        // float is added and subtracted again.
        Assert.Equal(plainSpeed, economy.buffRecoverSpeedAdd, 0.001f);
        game.ExpectNoComplaint();
    }
}
