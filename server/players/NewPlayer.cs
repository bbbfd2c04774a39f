using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What a player begins with. Tables change between versions and players stay: whenever a player is read, what the
/// tables have gained is added. What they have lost is kept, in case it comes back, but no game hears of it.
/// </summary>
static class NewPlayer
{
    const string firstShip = "Human_Cruiser", firstTurret = "Human_TurretNormal", firstSkill = "BaseLaser";
    public const int FirstMoney = 3000, FirstBills = 50;

    public static void BringInLine(Player player)
    {
        if (player.IsNew) Begin(player);
        Complete(player.Items, InfoPlayerItem.itemDictById.Keys);
        Complete(player.Collections, InfoPlayerCollection.itemDictById.Keys);
        foreach (var state in InfoPlayerState.stateDictById.Values)
            if (!player.States.Exists(s => s.Id == state.id))
                player.States.Add(new NamedState { Id = state.id, Number = state.defaultInt, Text = state.defaultStr });
        foreach (var type in InfoGenericUnitResearch.researchDict.Values)
        {
            if (!player.ShipTypes.Exists(t => t.Id == type.id)) player.ShipTypes.Add(new ShipType { Id = type.id, Name = type.name });
            // Also what had to be unlocked in an older version: nobody can buy what costs nothing.
            if (type.unlockCount == 0 && player.ShipTypes.Find(t => t.Id == type.id) is { Level: 0 } given) given.Level = 1;
        }
        foreach (var quest in InfoDailyQuestList.GetQuests())
            if (!player.DailyQuests.Exists(q => q.Id == quest.id)) player.DailyQuests.Add(new DailyQuest { Id = quest.id, Earned = 0 });
        for (var i = player.RandomQuests.Count; i < ConfigQuest._.RandomQuestCount; i++) player.RandomQuests.Add(new RandomQuest { Id = i });
        // A quest that no longer exists makes room for another one.
        foreach (var quest in player.RandomQuests) quest.IsValid &= InfoRandomQuestTemplateList.GetTemplate(quest.Template) != null;
        foreach (var chain in QuestChain.All) chain.BringBack(Purse.StateOf(player, chain.State));
        // Talents that are no more give their points back. The game could not read them.
        var talents = KzTalentTechDefine.inst.techs.Count;
        if (player.TalentTech.Length > talents) player.TalentTech = player.TalentTech[..talents];
        while (player.TopUp.VipLevelRewardClaim.Count <= ConfigPrivilege._.VipLevelMaxLevel) player.TopUp.VipLevelRewardClaim.Add(false);
    }

    static void Complete(List<Holding> held, IEnumerable<int> ids)
    {
        foreach (var id in ids)
            if (!held.Exists(h => h.Id == id)) held.Add(new Holding { Id = id });
    }

    static void Begin(Player player)
    {
        player.Base.Level = 1;
        (player.Account.Money, player.Account.Bill) = (FirstMoney, FirstBills);
        player.Info.Fuel = ConfigMisc._.FuelCapacityBase;
        foreach (var difficulty in new[] { "normal", "hard", "crazy" })
            for (var chapter = 1; chapter <= 3; chapter++) player.MissionPass[difficulty + chapter] = "";
        var ships = InfoGenericUnitResearch.researchDict.Values
            .Where(t => t is { genericType: GenericType.Unit, unlockCount: 0 } && t.name != firstShip).OrderBy(t => t.sort).Select(t => t.name);
        player.FleetInUse.Units = [.. ships.Prepend(firstShip).Take(4)];
        player.FleetInUse.CustomUnits = [0, 0, 0];
        (player.FleetInUse.Turret, player.FleetInUse.Skill) = (firstTurret, firstSkill);
        (player.FleetSimpleInUse.Units, player.FleetSimpleInUse.CustomUnits) = (["", "", "", ""], [0, 0, 0]);
        player.P5v5Fleets.Add(new P5v5Fleet { Id = 1, Level = 1 });
    }
}
