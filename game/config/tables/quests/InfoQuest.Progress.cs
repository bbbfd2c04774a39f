using Lampwarden.Framework;

namespace Lampwarden.Game;

public partial class InfoQuest
{
    const int any = -1;

    // ---- what an event adds ----

    public bool MissionPassCheck() => MissionPassCheck(KzWorldData.missionPass);

    public bool MissionPassCheck(DataMissionPass pass) => quest switch
    {
        QuestType.MissionFirstPass => pass.IsPass(missionId, diffcult),
        QuestType.Mission3Star => pass.GetStarCount(missionId, diffcult) > 2,
        _ => false,
    };

    public int ShopPurchaseCheck(string shopName, int count) => Counts(QuestType.ShopPurchase, target == shopName, count);
    public int AccountUseCheck(string name, int count) => Counts(QuestType.AccountUse, target == name, count);
    public int FuelUseCheck(int count) => Counts(QuestType.FuelUse, true, count);
    public int PlayerItemUseCheck(string name, int count) => Counts(QuestType.PlayerItemUse, target == name, count);
    public int PlayerItemGetCheck(string name, int count) => Counts(QuestType.PlayerItemGet, target == name, count);
    public int DriverCreateCheck(string name, int count) => Counts(QuestType.DriverCreate, target == "" || target == name, count);

    int Counts(QuestType kind, bool isMeant, int count) => quest == kind && isMeant ? count : 0;

    /// <summary>What a won battle adds. Cruise battles give the kind of the enemy as their difficulty.</summary>
    public int GameWinCheck(KzGameMode gameMode, int diffcult, int missionId, int star, int winCount, IReadOnlyList<IReward> loots)
    {
        var isMission = gameMode == KzGameMode.Mission && diffcult == this.diffcult;
        var isThisMission = isMission && missionId == this.missionId;
        int Wins(bool counts) => counts ? winCount : 0;
        int CruiseWins(KzCruiseMode enemy) => Wins(gameMode == KzGameMode.Cruise && diffcult == (int)enemy);
        return quest switch
        {
            QuestType.MissionFirstPass => isThisMission ? 1 : 0,
            QuestType.Mission3Star => Wins(isThisMission && star >= 3),
            QuestType.AnyBattleLoot => LootSum(loots),
            QuestType.MissionBattleLoot => isMission && this.missionId <= 0 || isThisMission ? LootSum(loots) : 0,
            QuestType.MissionBattleWin => Wins(isThisMission),
            QuestType.AnyBattleWin => winCount,
            QuestType.AnyMissionBattleWin => Wins(isMission),
            QuestType.PirateBattleWin => Wins(gameMode == KzGameMode.Pirate),
            QuestType.EndlessBattleWin => Wins(gameMode == KzGameMode.Endless && diffcult == this.diffcult),
            QuestType.CruiseBossWin => CruiseWins(KzCruiseMode.Boss),
            QuestType.CruiseNormalWin => CruiseWins(KzCruiseMode.Normal),
            QuestType.CruiseGuerrillaWin => CruiseWins(KzCruiseMode.Guerrilla),
            QuestType.CruisePVPWin => CruiseWins(KzCruiseMode.PVP),
            _ => 0,
        };
    }

    int LootSum(IEnumerable<IReward> loots) =>
        loot == null
            ? 0
            : loots.Where(l => l.clazz == loot.clazz && (loot.name == "" || loot.name == l.name) && IsAtLeast(l.quality, loot.quality))
                .Sum(l => l.amount);

    // Whether a quality is as good as the wanted one. They compare by rank, not by number.
    static bool IsAtLeast(int quality, int wanted) => wanted < 0 || quality >= 0 && PartQuality.sort[quality] >= PartQuality.sort[wanted];

    // ---- what the player has; never more than the quest asks for ----

    public int PartTotalCount() => PartTotalCount(KzWorldData.customUnits, KzWorldData.parts);

    public int PartTotalCount(DataCustomUnitList ships, DataPartList parts) =>
        CountParts(ships.all.Values.Select(ship => ship.slots.Select(slot => parts.all.GetValueOrDefault(slot.id)).OfType<DataPart>()),
            parts.all.Values);

    /// <summary>Counts parts on the player's best ship, or among all parts.</summary>
    /// <param name="ships">The parts of each.</param>
    public int CountParts(IEnumerable<IEnumerable<DataPart>> ships, IEnumerable<DataPart> parts)
    {
        int Installed(PartSub sub = PartSub._Error, int quality = any, string name = "", int level = 0)
        {
            var best = 0;
            foreach (var ship in ships)
            {
                best = Math.Max(best, ship.Count(part => Fits(part, sub, quality, name, 0, level)));
                if (best >= count) return count;
            }
            return best;
        }
        int Has(PartSub sub = PartSub._Error, int quality = any, int star = 0, int level = 0) =>
            parts.Where(p => !p.isLent && Fits(p, sub, quality, "", star, level)).Take(count).Count();

        return quest switch
        {
            QuestType.CustomUnitPartSubTwoInstall => TwoSubs() is var (a, b) ? Math.Min(Installed(a), Installed(b)) : Wrong(),
            QuestType.CustomUnitPartSubInstall => Sub(target) is { } sub ? Installed(sub) : Wrong(),
            QuestType.CustomUnitPartQualityInstall => Number(target) is { } quality ? Installed(quality: quality) : Wrong(),
            QuestType.CustomUnitPartSubQualityInstall => SubAndNumber() is var (sub, quality) ? Installed(sub, quality) : Wrong(),
            QuestType.CustomUnitPartSpecifiedInstall => NameAndNumber() is var (name, quality) ? Installed(quality: quality, name: name) : Wrong(),
            QuestType.CustomUnitPartSubHas => Sub(target) is { } sub ? Has(sub) : Wrong(),
            QuestType.CustomUnitPartQualityHas => Number(target) is { } quality ? Has(quality: quality) : Wrong(),
            QuestType.CustomUnitPartSubQualityHas => SubAndNumber() is var (sub, quality) ? Has(sub, quality) : Wrong(),
            QuestType.CustomUnitPartQualityStar => TwoNumbers() is var (quality, star) ? Has(quality: quality, star: star) : Wrong(),
            QuestType.CustomUnitPartSubLevel => SubAndNumber() is var (sub, level) ? Installed(sub, level: level) : Wrong(),
            QuestType.CustomUnitPartMainFrameLevel => Number(target) is { } level ? Has(PartSub.MainFrame, level: level) : Wrong(),
            _ => 0,
        };
    }

    static bool Fits(DataPart part, PartSub sub, int quality, string name, int star, int level) =>
        (sub == PartSub._Error || part.sub == sub) && IsAtLeast(part.quality, quality) && (name == "" || part.name == name) &&
            part.star >= star && part.level >= level;

    public int UnitTotalCount() => CountUnits(KzWorldData.units.allUnits);

    public int CountUnits(ICollection<DataGenericUnitEx> units)
    {
        var ships = units.Where(u => u.isUnlock && u.research?.genericType == GenericType.Unit);
        int Drivers(DataGenericUnitEx unit, int quality = any) =>
            unit == null
                ? 0
                : Enumerable.Range(0, unit.driverInstall.Count).Count(slot =>
                    unit.GetDriverSlotInstall(slot) is { } driver && driver.quality >= quality);
        int All(int quality = any) => units.Sum(u => Drivers(u, quality));
        DataGenericUnitEx Named(string name) => units.FirstOrDefault(unit => unit.name == name);
        int Best(int quality = any) => units.Select(u => Drivers(u, quality)).DefaultIfEmpty().Max();

        return Math.Min(count, quest switch
        {
            QuestType.GenericUnitLevel => Number(target) is { } level ? ships.Count(u => u.level >= level) : Wrong(),
            QuestType.GenericUnitCount => ships.Count(),
            QuestType.GenericUnitRadiantOrEliteCount => ships.Count(u => u.research.rarity is UnitRarity.Radiant or UnitRarity.Elite),
            QuestType.GenericUnitDriverAllCount => All(),
            QuestType.GenericUnitDriverAllQualityCount => Number(target) is { } quality ? All(quality) : Wrong(),
            QuestType.GenericUnitDriverOneCount => Best(),
            QuestType.GenericUnitDriverOneQualityCount => Number(target) is { } quality ? Best(quality) : Wrong(),
            QuestType.GenericUnitDriverSpecifiedCount => target != "" ? Drivers(Named(target)) : Wrong(),
            QuestType.GenericUnitDriverSpecifiedQualityCount => NameAndNumber() is var (name, quality) ? Drivers(Named(name), quality) : Wrong(),
            _ => 0,
        });
    }

    // ---- targets; what cannot be read is null ----

    static PartSub? Sub(string text) => Enum.TryParse<PartSub>(text, out var sub) && sub != PartSub._Error ? sub : null;
    static int? Number(string text) => int.TryParse(text, out var number) && number >= 0 ? number : null;

    (string First, string Second)? Two => target.Split(',', 2) is [var first, var second] ? (first, second) : null;
    (PartSub, PartSub)? TwoSubs() => Two is var (a, b) && Sub(a) is { } first && Sub(b) is { } second ? (first, second) : null;
    (PartSub, int)? SubAndNumber() => Two is var (a, b) && Sub(a) is { } sub && Number(b) is { } number ? (sub, number) : null;
    (int, int)? TwoNumbers() => Two is var (a, b) && Number(a) is { } first && Number(b) is { } second ? (first, second) : null;
    (string, int)? NameAndNumber() => Two is var (name, b) && name != "" && Number(b) is { } number ? (name, number) : null;

    int Wrong()
    {
        WarnOfTarget("PartCheck");
        return 0;
    }

    void WarnOfTarget(string asked) => TavoLog.Warning($"{asked}, target Error:{quest}:{paramInt}:{target}");
}
