using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Players;

/// <summary>A player who has won everything but has only what everybody is given: a fleet of one ship, and neither money, fuel nor parts.</summary>
public static class Pauper
{
    public static void Become(Player player)
    {
        Veteran.School(player);
        Magnate.WinEverything(player);
        player.CustomUnits.Clear();
        player.Parts.Clear();
        foreach (var type in player.ShipTypes) type.Level = InfoGenericUnitResearch.Get(type.Name).unlockCount == 0 ? 1 : 0;
        player.FleetInUse.Units = ["Human_Cruiser"];
        player.FleetInUse.CustomUnits = [];
        player.FleetInUse.Turret = player.FleetInUse.Skill = "";
        player.Info.Fuel = player.Account.Money = player.Account.Bill = 0;
    }
}

/// <summary>
/// A player who has all that there is: every part at its highest level with all its stars, every ship, the longest names, and so much of the rest
/// that hardly more fits. Parts are read from living tables, so this one is made on the main thread and handed over on the server's.
/// </summary>
public sealed class Magnate
{
    readonly List<DataPart> parts = [.. PartDefine.Names.Select(PartRandom.CreatePart_DefaultQPI).Where(part => part != null)];

    public static void WinEverything(Player player)
    {
        player.Base.Level = ConfigCommon._.PlayerBaseMaxLevel;
        for (var difficulty = 0; difficulty < 3; difficulty++)
            for (var mission = 1; mission <= KzMissionDefine.misssionCount; mission++) StarChart.Win(player, difficulty, mission, stars: 3);
    }

    public void Become(GameServer server, Player player)
    {
        Veteran.School(player);
        WinEverything(player);
        player.CustomUnits.Clear();
        player.Parts.Clear();
        foreach (var part in parts)
        {
            (part.level, part.star) = (ConfigCommon._.PartMaxLevel, ConfigCommon._.PartMaxStar[part.quality]);
            Shipyard.Give(player, part);
        }
        foreach (var ship in player.CustomUnits) ship.NickName = new string('W', ConfigMisc._.NameMaxLengthAlnum);
        foreach (var type in player.ShipTypes) (type.Level, type.Blueprints) = (ConfigCommon._.GenericUnitMaxLevel, ConfigMisc._.BlueprintLimit);
        foreach (var item in player.Items) item.Amount = ConfigMisc._.AccountLimit - 1;
        (player.Account.Money, player.Account.Bill) = (ConfigMisc._.MoneyTokenTurnLimit - 1, ConfigMisc._.AccountLimit - 1);
        Vip.AddPoints(player, 1_000_000, server.Now);
        for (var mail = 0; mail < 50; mail++) Mails.Send(server, player.Id, "VipLevel", ConfigPrivilege.GetVipReward(10), 10);
    }
}
