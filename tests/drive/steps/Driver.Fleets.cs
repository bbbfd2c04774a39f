using System.Collections;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

// A crowded field at once, for whoever judges how a battle looks.
sealed partial class Driver
{
    static IEnumerable SendFleets(int shipsASide)
    {
        foreach (var wait in Until(() => Kz2BattleMain.instance != null && Kz2BattleMain.instance.initBattleOK ? null : "there is no lane battle."))
            yield return wait;
        Crowd.Send(shipsASide);
    }
}
