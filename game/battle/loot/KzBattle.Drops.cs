using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// What falls out of destroyed ships, and where.
public static partial class KzBattle
{
    /// <summary>The box appears when the explosion has cleared.</summary>
    const float dropBoxDelay = 1.75f;
    const int firstMissionWithLuck = 10;

    /// <param name="dropCategoryName">Empty draws one; "None" drops nothing.</param>
    public static void CreateDrop(Vector2 pos, string dropCategoryName, int dropCount, bool isHQ)
    {
        if (dropCategoryName == "None") return;
        var category = loot.GetDrop(dropCategoryName, ref dropCount, isHQ);
        loot.normalDropCount++;
        TavoLog.Debug($"KzBattle.Drop, normal drop,category={category}, count={loot.normalDropCount}");
        monoInstance.Run(_CreateDropItemBox(pos, category, dropCount, isHQ));
    }

    public static bool EnableGoodLuckDrop() => gameMode != KzGameMode.Mission || missionId >= firstMissionWithLuck;
    public static void CreateDropGoodLuck(Vector2 pos) => monoInstance.Run(_CreateDropItemBox(pos, loot.GetDropGoodLuck(), 1, true));

    static IEnumerator _CreateDropItemBox(Vector2 pos, string dropCategoryName, int dropCount, bool isHQ)
    {
        yield return Wait.Seconds(dropBoxDelay);
        if (isGameStop || isGameEnd) yield break;
        var box = TavoResourceManager.instance.LoadAsset<Template>("Prefab/BattleKz", "ItemDropBox").Copy(miscNode);
        box.Position2 = pos;
        box.Get<KzItem>().Init(dropCategoryName, dropCount, isHQ);
    }

    /// <returns>True for a boss, which drops nothing else. A commander of the League is only a little one.</returns>
    public static bool CreateBossDrop(Unit unit)
    {
        var isBoss = KzUtils.IsBoss(unit);
        if (isBoss) _CreateBossDrop(unit.position);
        else if (unit.Name.Contains("Human_Boss")) _CreateHumanLittleBossDrop(unit.position);
        return isBoss;
    }

    static void _CreateBossDrop(Vector2 position)
    {
        var bosses = Math.Max(1, statistics.enemy1BossTotalCount);
        Shower(position, bosses, isRich: bosses <= 3, isItemSure: bosses == 1);
    }

    static void _CreateHumanLittleBossDrop(Vector2 position) =>
        Shower(position, Math.Max(1, loot.humanLittleBossCountAssumed), isRich: false, isItemSure: false);

    // A ring of money with an item, or more money, in its middle. The bosses of a battle share what there is.
    static void Shower(Vector2 position, int sharers, bool isRich, bool isItemSure)
    {
        var boxes = isRich ? TavoRandom.Range(5, 8) : TavoRandom.Range(3, 5);
        var bonus = TavoRandom.Range(1, isRich ? 1.5f : 1.2f);
        var perBox = (int)(MathF.Ceiling(loot.bossDropMoneyBasedQuestFactor * loot.questMoneyBase / SharersOfMoney(sharers)) * bonus / boxes);

        var sector = 360 / boxes;
        for (var i = 0; i < boxes; i++)
        {
            var angle = TavoRandom.Range(1.1f * sector * i, 0.9f * sector * (i + 1));
            var place = position + Maths.Direction(angle) * TavoRandom.Range(100, 200);
            CreateDrop(place, KzBattleLoot.money, (int)(TavoRandom.Range(0.9f, 1.2f) * perBox), false);
        }

        if (!RollsBossItem(sharers, isItemSure)) CreateDrop(position, KzBattleLoot.money, perBox, false);
        else if (EnableGoodLuckDrop() && loot.dtrlGoodLuckBattleDrop.CheckGoodLuck(false)) CreateDropGoodLuck(position);
        else CreateDrop(position, "", 0, true);
    }

    // In the endless mode bosses come as long as the battle lasts, and nobody knows how many: they bring no more than commanders do.
    static int SharersOfMoney(int sharers) => gameMode == KzGameMode.Endless ? Math.Max(sharers, loot.humanLittleBossCountAssumed) : sharers;

    // Every miss raises the chance that the next boss leaves an item.
    static bool RollsBossItem(int sharers, bool isSure)
    {
        if (loot.bossDropCount > loot.multiBossDropMaxCount) return false;
        var chance = loot.multiBossDropRandom / Math.Max(1.5f, sharers - loot.bossNoDropCount);
        var isHit = isSure || TavoProbabilityFloat.FastNewAndTest(chance, 100);
        if (isHit) loot.bossDropCount++;
        else loot.bossNoDropCount++;
        return isHit;
    }

    /// <summary>Adds money straight to the tally, without a box.</summary>
    public static void LootMoney(int money) => loot._GetDropMoney(ref money);

    public static void LootMoney(int money, Vector2 point, float radius)
    {
        loot._GetDropMoney(ref money);
        if (money < 1) return;    // the battle leaves no more
        BattleTextPopManager.Draw($"+{money} {TavoLocalization.Get("Account", "Money")}", KzItem.colorTextPop, new Vector3(point, 0), true, radius);
    }
}
