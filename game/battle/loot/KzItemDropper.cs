using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public delegate void KzItemDropNotify(Vector2 position);
public delegate void KzItemGetNotify(string categoryName);

/// <summary>
/// Lets an enemy's ship drop loot. The strength of the ships that fall adds up, and whenever it has passed a mark, something drops.
/// </summary>
public class KzItemDropper : Component
{
    const int pointsOfStrength = 10;

    public static int curDropPoints, dropNext;

    /// <summary>Lessons switch it off while loot would distract.</summary>
    public static bool start = true;

    /// <summary>What the next drop is to be, instead of a drawn one.</summary>
    public static string categorySpecified = "";
    public static int countSpecified;

    /// <summary>Called when a box has appeared, and when one is taken.</summary>
    public static KzItemDropNotify onItemDrop;
    public static KzItemGetNotify onItemGet;

    /// <summary>Forgets what the last battle's events wanted; called before this battle's are started.</summary>
    public static void Reset()
    {
        start = true;
        categorySpecified = "";
        onItemDrop = null;
        onItemGet = null;
    }

    /// <summary>Starts the count towards the first drop, once the loot has its rules.</summary>
    public static void Init() => BeginToGather(0);

    static void BeginToGather(int seconds)
    {
        curDropPoints = 0;
        dropNext = (int)TavoRandom.GaussianDistribution(KzBattle.loot.pointForDrop.GetInt(seconds, 0), 1);
    }

    public void Drop()
    {
        var unit = Get<Unit>();
        if (KzBattle.isGameStop || KzBattle.isGameEnd || !start || KzBattle.CreateBossDrop(unit)) return;
        curDropPoints += Maths.Round((KzUnitConfigDefine.Get(unit.unitName)?.strength ?? 0) * pointsOfStrength);
        if (curDropPoints <= dropNext) return;

        KzBattle.CreateDrop(unit.position, categorySpecified, categorySpecified == "" ? 0 : countSpecified, false);
        categorySpecified = "";
        BeginToGather((int)KzBattle.gameTimer);
    }
}
