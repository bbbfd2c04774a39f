-- Items marked luaUse in the table of items are used by two functions here: "Name_Use" and "Name_UseCheck", each with
-- the pressed button.

PlayerItemUse = {}

-- Chests that were found are opened in the shop.
for _, kind in ipairs { "Part", "Blueprint" } do
    PlayerItemUse[kind .. "Chest_UseCheck"] = function() return true end
    PlayerItemUse[kind .. "Chest_Use"] = function() LobbyPageManager.instance:Show("Shop", "Chest", "Chest_" .. kind .. "_Found") end
end
