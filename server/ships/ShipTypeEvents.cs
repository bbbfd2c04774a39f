using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Research: unlocking and levelling ship types, turrets and base skills.</summary>
static class ShipTypeEvents
{
    [Event("genericUnits.levelUp", Records = Event.Price + "unitLevelUp unitLevelUps")]
    static void LevelUp(Request request) => request.MustPay(new Price().Money(LevelUpPrice(request, request.Steps("unitLevelUp"))));

    /// <summary>The price of levelling up, summed over all types and levels.</summary>
    public static long LevelUpPrice(Request request, Shipyard.LevelUp[] steps)
    {
        var price = 0L;
        foreach (var (id, level, levelAdd) in steps)
        {
            var type = ShipTypeRecords.Type(request.Player, id);
            if ((long)level + levelAdd > Math.Min(ConfigCommon._.GenericUnitMaxLevel, request.Player.Base.Level))
                throw new Refusal($"{type.Name} would outgrow its player.");
            for (var i = 0; i < levelAdd; i++) price += LevelPrice(type.Name, level + i);
        }
        return price;
    }

    /// <summary>A type's row of the table. One that is there no more counts as a middling ship.</summary>
    public static InfoGenericUnitResearch Research(string type) => InfoGenericUnitResearch.researchDict.GetValueOrDefault(type) ?? new();

    public static int LevelPrice(string type, int level) => Research(type) switch
    {
        { genericType: GenericType.BaseSkill } => ConfigPrice.GetSkillLevelUpMoneyCost(level),
        { genericType: GenericType.Turret } => ConfigPrice.GetTurretLevelUpMoneyCost(level),
        var ship => ConfigPrice.GetUnitLevelUpMoneyCost(level, ship.levelCostFactor),
    };

    [Event("genericUnits.unlock", Records = Event.Price + "unitId")]
    static void Unlock(Request request)
    {
        var research = InfoGenericUnitResearch.Get(ShipTypeRecords.Type(request.Player, request.Read<int>("unitId")).Name);
        var blueprints = request.Read<ShipTypeRecords.Blueprints>("blueprintCost");
        if (blueprints.Id != research.id || blueprints.Amount < research.unlockCount)
            throw new Refusal($"{blueprints.Amount} blueprints for {research.name}.");
        request.MustPay(new Price().Money(research.cost));
    }
}
