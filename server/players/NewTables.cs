using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Tables change between versions, and players stay. So each player who is read is first fitted to the tables, by one rule: only what is in
/// the tables counts. The store knows a row by its name. What the player has of a row that is gone is put away, and comes back once the tables
/// have the row again. Levels above the highest are cut, and what they have cost comes back by mail. Ship types that are put away go
/// back to level 1 like this. Drivers that are gone are dismissed and paid back whole; parts that are gone are taken apart.
/// </summary>
sealed class NewTables
{
    readonly Player player;
    readonly Price spent = new();

    NewTables(Player player) => this.player = player;

    public static void Fit(GameServer server, Player player)
    {
        var tables = new NewTables(player);
        tables.FitRows();
        tables.FitLevels();
        tables.FitQuests();
        foreach (var part in player.Parts.ToList()) tables.Fit(part);
        tables.FitPartsOfTheDay();
        Docks.Fit(server, player);
        Fleets.Fit(player);
        if (tables.spent.Back() is { Length: > 0 } back) Mails.Send(server, player.Id, "GivenBack", back);
    }

    // ---- what the player has of each row ----

    void FitRows()
    {
        FitRows<Holding>("playerItems", InfoPlayerItem.itemDictById.Values.Select(item => (item.id, item.name)));
        FitRows<Holding>("playerCollections", InfoPlayerCollection.itemDictById.Values.Select(item => (item.id, item.name)));
        FitRows("playerStates", InfoPlayerState.stateDictById.Values.Select(state => (state.id, state.name)),
            name => new NamedState { Number = InfoPlayerState.Get(name).defaultInt, Text = InfoPlayerState.Get(name).defaultStr });
        FitRows<DailyQuest>("dailyQuests", InfoDailyQuestList.GetQuests().Select(quest => (quest.id, $"{quest.quest} {quest.target}".TrimEnd())));
        foreach (var gone in FitRows<ShipType>("genericUnits", InfoGenericUnitResearch.researchDict.Values.Select(type => (type.id, type.name))))
            CutLevels(gone, highest: 1);
    }

    /// <returns>What is put away.</returns>
    List<T> FitRows<T>(string section, IEnumerable<(int Id, string Name)> rows, Func<string, T>? begin = null) where T : OfTable, new()
    {
        var held = player.Get<List<T>>(section);
        var putAway = player.Get<List<T>>(section + ".putAway");
        putAway.InsertRange(0, held);
        held.Clear();
        foreach (var (id, name) in rows)
        {
            // Older stores have only the numbers of most.
            var own = putAway.Find(one => one.Name == "" ? one.Id == id : one.Name == name) ?? begin?.Invoke(name) ?? new T();
            putAway.Remove(own);
            own.Id = id;
            own.Name = name;
            held.Add(own);
        }
        return putAway;
    }

    // ---- levels ----

    void FitLevels()
    {
        // Experience becomes levels again once there are more of them.
        for (var own = player.Base; own.Level > ConfigCommon._.PlayerBaseMaxLevel;)
            own.Exp = Gains.Sum(own.Exp, DataPlayerBase.Requirement(--own.Level));

        if (player.TalentTech.Sum(digit => digit - '0') > player.Base.Level + player.Base.TalentTechPoint) player.Talents.Clear();

        foreach (var type in player.ShipTypes)
        {
            // What had to be unlocked in an older version opens, too: nobody can buy what costs nothing.
            if (type.Level == 0 && InfoGenericUnitResearch.Get(type.Name).unlockCount == 0) type.Level = 1;
            CutLevels(type, ConfigCommon._.GenericUnitMaxLevel);
            foreach (var driver in type.Drivers.ToList())
            {
                driver.Quality = Math.Min(driver.Quality, ConfigDriver._.ValueFactor.Length - 1);
                if (!InfoDriver.Has(driver.Name)) Dismiss(type, driver);
            }
        }
        while (player.TopUp.VipLevelRewardClaim.Count <= ConfigPrivilege._.VipLevelMaxLevel) player.TopUp.VipLevelRewardClaim.Add(false);
    }

    void CutLevels(ShipType type, int highest)
    {
        for (; type.Level > highest; type.Level--) spent.Money(ShipTypeEvents.LevelPrice(type.Name, type.Level - 1));
        foreach (var driver in type.Drivers) CutLevels(type, driver, highest);
    }

    void CutLevels(ShipType type, Driver driver, int highest)
    {
        for (; driver.Level > highest; driver.Level--) spent.Add(DriverEvents.LevelPrice(type, driver, driver.Level - 1));
    }

    void Dismiss(ShipType type, Driver driver)
    {
        CutLevels(type, driver, highest: 1);
        spent.Add(DriverEvents.CreationPrice(type));
        type.Drivers.Remove(driver);
        if (type.Installed.IndexOf(driver.Id) is >= 0 and var seat) type.Installed[seat] = 0;
    }

    void Fit(OwnedPart part)
    {
        var isKnown = PartDefine.Exists(part.Name);
        var (level, star) = isKnown ? (ConfigCommon._.PartMaxLevel, ConfigCommon._.PartMaxStar[part.Quality]) : (1, 0);
        if (isKnown && part.Level == 1 && part.Star <= star) return;
        var record = PartRules.Record(part);
        if (isKnown) part.BaseValue = record.baseValue;
        else record.baseValue = part.BaseValue;
        for (; part.Level > level; part.Level--) spent.Money(ConfigPartPrice.GetPartLevelUpMoneyCost(record, part.Level - 1));
        while (part.Star > star)
        {
            record.star = --part.Star;
            spent.Add(PartEvents.StarPrice(record));
        }
        if (isKnown) return;
        foreach (var reward in ConfigPartPrice._.Resolve[part.Quality].rewards) spent.Add((AmountClazz)reward.clazz, reward.name, reward.amount);
        player.Parts.Remove(part);
    }

    // Where the part is no more, or the offer asks for another quality now, the game draws another.
    void FitPartsOfTheDay()
    {
        foreach (var (rules, name) in ShopEvents.Limits)
            if (rules?.name == "RecordDailyRandomCommonReward" && player.ShopRecords.Find(one => one.Name == name) is { } record &&
                Wares.PartOfTheDay(rules, record.Data) == null) record.Data = "";
    }

    // ---- quests ----

    void FitQuests()
    {
        foreach (var chain in QuestChain.All) chain.BringBack(Purse.StateOf(player, chain.State));
        for (var i = player.RandomQuests.Count; i < ConfigQuest._.RandomQuestCount; i++) player.RandomQuests.Add(new RandomQuest { Id = i });
        // One that the game would not make up any more makes room for another.
        foreach (var quest in player.RandomQuests) quest.IsValid = quest.IsValid && RandomQuestEvents.CanCome(quest, player.Base.Level);
    }
}
