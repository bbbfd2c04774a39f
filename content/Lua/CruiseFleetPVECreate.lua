-- Whom a cruise fleet meets when it meets no other player: five slots, each as many ships as some build points buy.
-- The slots are the middle, the van, the left and the right wing, and the rear.

CruiseFleetPVECreate = {}

local rebels, thren = 3, 2

local raiders = {
    { name = "Wreckers", faction = rebels, ships = { "Human_Ranger", "Human_Fighter", "Human_Fighter", "Human_Rogue", "Human_Assassin" } },
    { name = "NightMarket", faction = rebels, ships = { "Human_Frigate", "Human_Fighter", "Human_Ranger", "Human_Rogue", "Human_Bomber" } },
}

local fleets = {
    { name = "TollLine", faction = rebels, ships = { "Human_Carry", "Human_SmallTank", "Human_Cruiser", "Human_Flash", "Human_Medic" },
      flagships = { "Human_S0206_Boss", "Human_S0308_Boss", "Human_S0408_Boss" } },
    { name = "Hymn", faction = thren, ships = { "Alien_Guard", "Alien_Tank", "Alien_Flamer", "Alien_Cruiser", "Alien_BattleShip" },
      flagships = { "Alien_Huge002" } },
}

local function Fill(description, fleet, level, points)
    description.nameKey = fleet.name
    description.faction = fleet.faction
    for _, ship in ipairs(fleet.ships) do
        local slot = KzCruiseFleetPVEUnitItemInfo()
        slot.unit = ship
        slot.count = math.max(1, KzUtils.GetArrayCount(ship, points))
        slot.level = math.max(1, level)
        description.unitItems:Add(slot)
    end
end

function CruiseFleetPVECreate.Guerrilla(player, fleet, description)
    Fill(description, raiders[math.random(#raiders)], player.playerBase.level - 2, 14)
    return description
end

function CruiseFleetPVECreate.Normal(player, fleet, description)
    Fill(description, fleets[math.random(#fleets)], player.playerBase.level, 21)
    return description
end

-- A smaller fleet of veterans around a flagship. TollLine has three: the second comes from the player's level 21 on, the third from 42 on.
function CruiseFleetPVECreate.Boss(player, fleet, description)
    local chosen = fleets[math.random(#fleets)]
    local level = player.playerBase.level
    Fill(description, chosen, level + 2, 18)
    local flagship = description.unitItems[0]
    flagship.unit = ""
    flagship.prefabUnit = chosen.flagships[math.min(#chosen.flagships, 1 + math.floor(level / 21))]
    flagship.count = 1
    return description
end
