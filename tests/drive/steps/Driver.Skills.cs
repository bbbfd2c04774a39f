using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

// One skill after another in the middle lane of a running battle, with the clock stopped for its pictures.
sealed partial class Driver
{
    /// <param name="words">A base skill of the player; or a ship, and perhaps a skill for it to learn.</param>
    static IEnumerable ShowSkill(string[] words)
    {
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
        TavoModalDialogManager.ExitAllWindow();
        foreach (var pilot in KzBattle.chlUnits.SelectMany(side => side).SelectMany(lane => lane).ToArray()) pilot.unit.Free();
        BulletManager.Clear();
        Kz2BattleMain.instance.enemy1Building.point = Kz2BattleMain.instance.enemy1Building.skillPoint = 0;

        var side = words[0].StartsWith("Alien_") ? 1 : 0;
        var forward = side == 0 ? 1 : -1;
        foreach (var x in new[] { -200, 0, 200 }) Post(1 - side, side == 0 ? "Alien_Tank" : "Human_Tank", x, (side == 0 ? 330 : 650) * forward);
        foreach (var x in new[] { -250, 250 })
        {
            var friend = Post(side, "Alien_Cruiser", x, -420 * forward);
            (friend.curHp, friend.shield.curHp) = (friend.hp / 2, 1);
        }

        if (InfoSkill.Names.Contains(words[0])) CastFromBase(words[0]);
        else if (!SimpleUnitDefine.Names.Contains(words[0])) throw NoBaseSkill(words[0]);
        else Introduce(Post(side, words[0], 0, -270 * forward), words.ElementAtOrDefault(1));
    }

    static StepFailed NoBaseSkill(string name) => new($"{name} is no skill of the base. A ship's skill is written after the ship's name.");

    static SimpleUnit Post(int side, string name, float x, float y) =>
        (SimpleUnit)Kz2BattleMain.instance.CreateUnitSpecialPosition(side, new DataGenericUnit(name, 10, 0), 1, x, y, 0);

    // Prepares a ship for its skill. It is hurt, so that what mends has something to do.
    static void Introduce(SimpleUnit ship, string skill)
    {
        ship.curHp = ship.hp * 3 / 10;
        if (skill == null) return;
        var learned = new SkillInfoList();
        learned.Add(skill, 0, 0, -1, "", ship.part);
        ship.skillList.Add(ship, ship.part, learned);
    }

    /// <summary>Every ship of that name loses its shield, and then its hull.</summary>
    static IEnumerable Sink(string name)
    {
        var ships = KzBattle.chlUnits.SelectMany(side => side).SelectMany(lane => lane).Select(pilot => pilot.unit);
        var doomed = ships.Where(ship => ship.unitName == name).ToArray();
        if (doomed.Length == 0) throw new StepFailed("there is no such ship.");
        foreach (var ship in doomed)
        {
            if (ship.shield != null && ship.shield.IsWork()) ship.shield.Broken(ship.position, showEffect: true, showTextPop: true);
            ship.curHp = 0;
        }
        yield return null;
    }

    static void CastFromBase(string name)
    {
        var battle = Kz2BattleMain.instance;
        battle.player0Skill?.Free();
        var skill = battle.CreateBaseSkill(new SkillInfo(name, new VirtualPartProperty(1, 0), 0, 0, -1, ""), 0) ?? throw NoBaseSkill(name);
        battle.player0Skill = skill;
        (skill.castChannel, skill.castPosition) = (1, new Vector2(0, 150));
        if (!skill.Cast()) throw new StepFailed("it cannot be cast.");
    }

    /// <summary>Plays exactly that many seconds of the battle, however slowly the machine draws; then its clock stands.</summary>
    static IEnumerable Advance(float seconds)
    {
        const float step = 1f / 60;
        Window.BetweenPictures = () =>
        {
            Clock.Scale = 1;
            for (var left = seconds; left > 0; left -= step)
            {
                TavoModalDialogManager.ExitAllWindow();
                GameLoop.Step(step);
            }
            Clock.Scale = 0;
            Window.BetweenPictures = null;    // last: the script goes on as soon as this is so
        };
        while (Window.BetweenPictures != null) yield return null;
        yield return null;
    }
}
