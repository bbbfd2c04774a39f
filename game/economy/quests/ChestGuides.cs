using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Quests bring the player his first chests; these lessons lead him to where they are opened, each once.</summary>
public static class ChestGuides
{
    const int leastKeys = 100;

    /// <param name="leastChests">How many he must have before it is worth the way.</param>
    /// <returns>Whether any lesson begins.</returns>
    public static bool Show(int leastChests)
    {
        var isInShop = false;
        Teach("ShopUseChestPart", TutorialStateName.UseChestPart, PlayerItemName.PartChest, leastChests);
        Teach("ShopUseChestPartEpic", TutorialStateName.UseChestPartEpic, PlayerItemName.EpicPartChestKey, leastKeys);
        Teach("ShopUseChestBlueprint", TutorialStateName.UseChestBlueprint, PlayerItemName.BlueprintChest, leastChests);
        return isInShop;

        // The first one leads to the shop, and the others begin there.
        void Teach(string stage, string mark, string item, int least)
        {
            if (WorldData.userState.HasTutorial(mark, false) || WorldData.items[item] < least) return;
            TavoUIGuide.Show(isInShop ? stage + "_InShop" : stage, () => DataAPI.UserState_TutorialAdd(mark));
            isInShop = true;
        }
    }
}
