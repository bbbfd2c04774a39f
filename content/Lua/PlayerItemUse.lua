-- Items marked luaUse in the table of items are used by two functions here: "Name_Use" and "Name_UseCheck", each with
-- the pressed button. So far every item has its own class.

PlayerItemUse = {}
