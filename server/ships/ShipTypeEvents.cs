using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Research: unlocking and levelling ship types, turrets and base skills.</summary>
static class ShipTypeEvents
{
    [Event("genericUnits.levelUp", Records = Event.Price + "unitLevelUp unitLevelUps")]
    static void LevelUp(Request request)
    {
        var steps = request.Find<Shipyard.LevelUp[]>("unitLevelUps") ?? [request.Read<Shipyard.LevelUp>("unitLevelUp")];
        var price = 0L;
        foreach (var (id, level, levelAdd) in steps)
        {
            var type = Academy.Type(request.Player, id);
            if ((long)level + levelAdd > Math.Min(ConfigCommon._.GenericUnitMaxLevel, request.Player.Base.Level)) throw new Refusal($"{type.Name} would outgrow its player.");
            for (var i = 0; i < levelAdd; i++) price += LevelPrice(type.Name, level + i);
        }
        request.MustPay(AccountType.Money, price);
    }

    static int LevelPrice(string name, int level)
    {
        var research = InfoGenericUnitResearch.Get(name);
        return research.genericType switch
        {
            GenericType.BaseSkill => ConfigPrice.GetSkillLevelUpMoneyCost(level),
            GenericType.Turret => ConfigPrice.GetTurretLevelUpMoneyCost(level),
            _ => ConfigPrice.GetUnitLevelUpMoneyCost(level, research.levelCostFactor),
        };
    }

    [Event("genericUnits.unlock", Records = Event.Price + "unitId")]
    static void Unlock(Request request)
    {
        var research = InfoGenericUnitResearch.Get(Academy.Type(request.Player, request.Read<int>("unitId")).Name);
        var blueprints = request.Read<Academy.Blueprints>("blueprintCost");
        if (blueprints.Id != research.id || blueprints.Amount < research.unlockCount) throw new Refusal($"{blueprints.Amount} blueprints for {research.name}.");
        request.MustPay(AccountType.Money, research.cost);
    }
}
