using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Tables change between versions, and players stay. So the store knows by its name whatever is in a table, and each player who is read is
/// fitted to the tables before his game hears of him: he gets what they have gained, and what they have lost or lowered is cut. What that
/// has cost him comes back by mail. What has no price is put away, and is his again once the tables have it again.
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
        FitPartsOfTheDay(player.ShopRecords, ShopEvents.Limits);
        FitPartsOfTheDay(player.ForgeRecords, ForgeEvents.Limits);
        Docks.Fit(server, player);
        Fleets.Fit(player);
        player.CruiseEnemies.RemoveAll(enemy => enemy.Pvp is { } shown && !Opponents.IsKnown(shown));
        foreach (var gone in Mails.TakeOutGone(server, player.Id)) tables.GiveInstead(gone);
        if (tables.spent.Back() is { Length: > 0 } back) Mails.Send(server, player.Id, "GivenBack", back);
    }

    // ---- what he has of each row ----

    /// <summary>What he has of a row, also of one that the tables do not have.</summary>
    public static T Own<T>(Player player, string section, string name) where T : OfTable, new()
    {
        if (player.Get<List<T>>(section).Find(one => one.Name == name) is { } held) return held;
        var attic = player.Get<List<T>>(AtticOf(section));
        if (attic.Find(one => one.Name == name) is not { } own) attic.Add(own = new T { Name = name });
        return own;
    }

    static string AtticOf(string section) => section + ".putAway";

    void FitRows()
    {
        FitRows<Holding>("playerItems", InfoPlayerItem.itemDictById.Values.Select(item => (item.id, item.name)));
        FitRows<Holding>("playerCollections", InfoPlayerCollection.itemDictById.Values.Select(item => (item.id, item.name)));
        FitRows<NamedState>("playerStates", InfoPlayerState.stateDictById.Values.Select(state => (state.id, state.name)),
            begin: state => (state.Number, state.Text) = (InfoPlayerState.Get(state.Name).defaultInt, InfoPlayerState.Get(state.Name).defaultStr));
        FitRows<DailyQuest>("dailyQuests", InfoDailyQuestList.GetQuests().Select(quest => (quest.id, NameOf(quest))), Forget, Forget);
        FitRows<ShipType>("genericUnits", InfoGenericUnitResearch.researchDict.Values.Select(type => (type.id, type.name)),
            putAway: type => Fit(type, highestLevel: 1, seats: 0));

        static void Forget(DailyQuest quest) => (quest.Progress, quest.IsClaimed) = (0, false);
    }

    void FitRows<T>(string section, IEnumerable<(int Id, string Name)> rows, Action<T>? begin = null, Action<T>? putAway = null)
        where T : OfTable, new()
    {
        var (held, attic) = (player.Get<List<T>>(section), AtticOf(section));
        List<T> known = [.. held, .. player.Has(attic) ? player.Get<List<T>>(attic) : []];
        held.Clear();
        foreach (var (id, name) in rows)
        {
            // Older stores have only the numbers of most.
            var own = known.Find(one => one.Name == "" ? one.Id == id : one.Name == name) ?? Begin(name);
            known.Remove(own);
            (own.Id, own.Name) = (id, name);
            held.Add(own);
        }
        // Some ship types stand in the store twice, since new ones took their numbers once.
        known.RemoveAll(lost => held.Exists(own => own.Name == lost.Name));
        if (known.Count == 0 && !player.Has(attic)) return;
        if (putAway != null) known.ForEach(putAway);
        player.Get<List<T>>(attic).Clear();
        player.Get<List<T>>(attic).AddRange(known);

        T Begin(string name)
        {
            var row = new T { Name = name };
            begin?.Invoke(row);
            return row;
        }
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
            var row = InfoGenericUnitResearch.Get(type.Name);
            (type.Kind, type.CostFactor) = (row.genericType, row.levelCostFactor);
            // Also what had to be unlocked in an older version: nobody can buy what costs nothing.
            if (type.Level == 0 && row.unlockCount == 0) type.Level = 1;
            Fit(type, ConfigCommon._.GenericUnitMaxLevel, ConfigDriver._.InstallSlotCount);
        }
        while (player.TopUp.VipLevelRewardClaim.Count <= ConfigPrivilege._.VipLevelMaxLevel) player.TopUp.VipLevelRewardClaim.Add(false);
    }

    void Fit(ShipType type, int highestLevel, int seats)
    {
        for (; type.Level > highestLevel; type.Level--) spent.Money(ShipTypeEvents.LevelPrice(type, type.Level - 1));
        var crew = type.Drivers.FindAll(driver => type.Installed.Contains(driver.Id));
        for (var seat = seats; seat < type.SlotLevels.Count; seat++)
        {
            // One whose price is gone, too, stays open until the tables have it again.
            if (type.SlotLevels[seat] == 0 || ConfigDriver._.SlotUnlockCost.ElementAtOrDefault(seat) is not { } price) continue;
            spent.Add(price);
            type.SlotLevels[seat] = 0;
        }
        if (type.Installed.Count > seats) type.Installed.RemoveRange(seats, type.Installed.Count - seats);
        type.Drivers.RemoveAll(driver => !InfoDriver.Has(driver.Name));
        foreach (var driver in crew)
        {
            var stays = InfoDriver.Has(driver.Name) && type.Installed.Contains(driver.Id);
            for (var highest = stays ? ConfigCommon._.GenericUnitMaxLevel : 1; driver.Level > highest; driver.Level--)
                spent.Add(DriverEvents.LevelPrice(type, driver, driver.Level - 1));
            driver.Quality = Math.Min(driver.Quality, ConfigDriver._.ValueFactor.Length - 1);
            if (stays) continue;
            spent.Add(DriverEvents.CreationPrice(type));
            type.Drivers.Remove(driver);
            if (type.Installed.IndexOf(driver.Id) is >= 0 and var seat) type.Installed[seat] = 0;
        }
    }

    void Fit(OwnedPart part)
    {
        var isKnown = PartDefine.Exists(part.Name);
        var (level, star) = isKnown ? (ConfigCommon._.PartMaxLevel, ConfigCommon._.PartMaxStar[part.Quality]) : (1, 0);
        if (isKnown && part.Level == 1 && part.Star <= star) return;
        var record = PartRules.Record(part);
        if (isKnown) part.BaseValue = record.baseValue;
        else record.baseValue = part.BaseValue;
        for (; record.level > level; record.level--) spent.Money(ConfigPartPrice.GetPartLevelUpMoneyCost(record, record.level - 1));
        while (record.star > star)
        {
            record.star--;
            spent.Add(PartEvents.StarPrice(record));
        }
        (part.Level, part.Star) = (record.level, record.star);
        if (isKnown) return;
        TakeApart(part.Quality);
        player.Parts.Remove(part);
    }

    void TakeApart(int quality)
    {
        foreach (var reward in ConfigPartPrice._.Resolve[quality].rewards) spent.Add((AmountClazz)reward.clazz, reward.name, reward.amount);
    }

    // What waited for him is treated like what he has.
    void GiveInstead(Attachment gone)
    {
        var reward = gone.ToReward();
        if (reward.clazz == RewardClazz.Part) TakeApart(Math.Max(0, reward.partData?.q ?? reward.quality));
        else Purse.Give(player, reward.clazz, reward.name, reward.amount);
    }

    // Where the part is no more, or the offer asks for another quality now, the game draws another.
    static void FitPartsOfTheDay(List<TradeRecord> records, IEnumerable<(InfoControllerParam Rules, string Name)> offers)
    {
        foreach (var (rules, name) in offers)
            if (rules?.name.Contains("DailyRandom") == true && records.Find(one => one.Name == name) is { } record &&
                Wares.PartOfTheDay(rules, record.Data) == null) record.Data = "";
    }

    // ---- quests ----

    /// <summary>By what it asks for a quest is known, whatever its number.</summary>
    public static string NameOf(InfoQuest quest) => $"{quest.quest} {quest.target}".TrimEnd();

    void FitQuests()
    {
        foreach (var chain in QuestChain.All) chain.BringBack(Purse.StateOf(player, chain.State));
        for (var i = player.RandomQuests.Count; i < ConfigQuest._.RandomQuestCount; i++) player.RandomQuests.Add(new RandomQuest { Id = i });
        // One whose template is another now, or pays what is no more, makes room for a new one.
        foreach (var quest in player.RandomQuests.Where(quest => quest.IsValid))
            quest.IsValid = InfoRandomQuestTemplateList.GetTemplate(quest.Template) is { } template &&
                (quest.Deal == "" || quest.Deal == RandomQuestEvents.DealOf(template)) &&
                quest.Mission <= KzMissionDefine.misssionCount &&
                RandomQuestEvents.Rewards(template, quest).All(reward => Attachment.Of(reward).IsThere());
    }
}
