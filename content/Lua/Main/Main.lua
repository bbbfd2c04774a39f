-- The first script that runs. What it requires stays known by name to the game.

require("CruiseFleetPVECreate")
require("GrowthQuestHelpGuide")
require("PlayerItemUse")

-- The game asks this before it opens the lobby. Scripts of another version answer another number.
function LuaCheck()
    return "LuaCheck=180"
end

-- The lobby also calls LobbyStart, LobbyUpdate (in every frame), LobbyGameRecalc (when the player's data has changed)
-- and LobbyGoBack, as soon as somebody writes them.
