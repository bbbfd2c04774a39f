using static Lampwarden.Game.TutorialStateName;

namespace Lampwarden.Game;

/// <summary>Leads a player who has chests or keys to where they are opened, once for each kind.</summary>
public static class ChestLessons
{
    static int keysForEpicChest => InfoShopProduct.shopProductList.products.Find(product => product.name == "Chest_EpicPart").gameCost.amount;

    /// <summary>The first lesson leads to the shop, and the others go on there. False when none is due.</summary>
    /// <param name="leastChests">How many chests are worth the way.</param>
    /// <param name="forBlueprintsAlone">False where blueprint chests are only mentioned after another kind.</param>
    public static bool Teach(int leastChests = 1, bool forBlueprintsAlone = true)
    {
        var isInShop = false;
        TeachKind("Part", UseChestPart, PlayerItemName.PartChest, leastChests);
        TeachKind("PartEpic", UseChestPartEpic, PlayerItemName.EpicPartChestKey, keysForEpicChest);
        if (isInShop || forBlueprintsAlone) TeachKind("Blueprint", UseChestBlueprint, PlayerItemName.BlueprintChest, leastChests);
        return isInShop;

        void TeachKind(string kind, string mark, string item, int least)
        {
            if (KzWorldData.items[item] >= least) isInShop |= LobbyLessons.TeachOnce("ShopUseChest" + kind + (isInShop ? "_InShop" : ""), mark);
        }
    }
}
