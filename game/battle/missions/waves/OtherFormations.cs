using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Help for the player in the lane battle: two rows, staggered in depth, each ship in the emptiest strip. No mission uses it at
/// present.
/// </summary>
public class MEWaves_Player0 : Formation
{
    protected override string messageKey => "EventMyWave";

    protected override IEnumerator _CreateUnit(int chl)
    {
        SendRow(0, chl);
        yield return Wait.Seconds(0.7f);
        SendRow(1, chl);
    }

    void SendRow(int row, int chl)
    {
        for (var i = 0; i < count[row]; i++)
            Kz2BattleMain.instance.CreateUnit(0, info[row], chl, CentreFirst(i, count[row]) + offsetX, false, 0, false);
    }
}

// ---- in drills, which have one lane ----

/// <summary>One ready-made ship of the enemy for each group. No mission uses it at present.</summary>
public class MEWaves_Movie_CustomUnit : Formation
{
    protected override string messageKey => "EventMyWave";

    protected override IEnumerator _CreateUnit(int chl)
    {
        KzBattleMovieMain.instance.CreatePrefabUnit(1, info[0], offsetX, 0, 0);
        yield break;
    }
}

/// <summary>
/// One ready-made ship of the player for each group; here the offset is how far ahead it starts. No mission uses it at present.
/// </summary>
public class MEWaves_Movie_Player0CustomUnit : Formation
{
    protected override string messageKey => "EventMyWave";

    protected override IEnumerator _CreateUnit(int chl)
    {
        KzBattleMovieMain.instance.CreatePrefabUnit(0, info[0], chl, offsetX, 0);
        yield break;
    }
}

/// <summary>Brings no ships: it only announces waves of the enemy. No mission uses it at present.</summary>
public class MEWaves_Movie_Phalanx : Formation
{
    protected override string messageKey => "EventEnemyWave";

    protected override IEnumerator _CreateUnit(int chl)
    {
        yield break;
    }
}

/// <summary>Brings no ships: it only announces help. No mission uses it at present.</summary>
public class MEWaves_Movie_Player0 : MEWaves_Movie_Phalanx
{
    protected override string messageKey => "EventMyWave";
}
