using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A formation of the enemy in the lane battle. A ship that the enemy's cap refuses leaves a gap.</summary>
public abstract class EnemyFormation : Formation
{
    /// <summary>One ship: which of the line's kinds, how far beside the middle and behind the start line, and the pause after it.</summary>
    protected readonly record struct Ship(int Kind, float X, float Depth, float Pause);

    protected abstract IEnumerable<Ship> Ships();

    protected override string messageKey => "EventEnemyWave";
    protected override int[] LaneOrder() => TavoRandom.ChooseInTwo() ? [2, 1, 0] : [0, 1, 2];

    protected override IEnumerator _CreateUnit(int chl)
    {
        foreach (var ship in Ships())
        {
            if (Kz2BattleMain.instance == null) yield break;
            if (ship.Kind != gap) Send(ship, chl);
            yield return Wait.Seconds(ship.Pause);
        }
    }

    protected virtual void Send(Ship ship, int chl) => Kz2BattleMain.instance.CreateUnitME(1, info[ship.Kind], chl, ship.X, ship.Depth, false);

    const int gap = -1;
    protected static Ship Pause(float seconds) => new(gap, 0, 0, seconds);
}

/// <summary>Five ships in a winding file. No mission uses it at present.</summary>
public class MEWaves_Curve : EnemyFormation
{
    protected override IEnumerable<Ship> Ships() => new float[] { 0, 30, 0, -30, 0 }.Select((x, i) => new Ship(0, offsetX + x, 20 * i, 0.1f));
}

public class MEWaves_Line : EnemyFormation
{
    protected override IEnumerable<Ship> Ships()
    {
        for (var i = 0; i < count[0]; i++) yield return new Ship(0, offsetX, 100 * i, 0.2f);
    }
}

public class MEWaves_Slash : EnemyFormation
{
    protected override IEnumerable<Ship> Ships()
    {
        for (var i = 0; i < count[0]; i++) yield return new Ship(0, offsetX + 20 * i, 20 * i, 0.03f);
    }
}

/// <summary>Rows across the lane, each of one kind and as long as its count.</summary>
public abstract class Phalanx(int rows) : EnemyFormation
{
    protected virtual float Place(int i, int rowLength) => Balanced(i, rowLength);

    protected override IEnumerable<Ship> Ships()
    {
        for (var row = 0; row < rows; row++)
        {
            if (row > 0) yield return Pause(0.7f);
            for (var i = 0; i < count[row]; i++) yield return new Ship(row, Place(i, count[row]) + offsetX, 0, 0.3f);
        }
    }
}

public class MEWaves_Phalanx_1() : Phalanx(1);

/// <summary>The formation that generated missions use: a ship that cannot be made must not cost them the rest of the wave.</summary>
public class MEWaves_Phalanx_2() : Phalanx(2)
{
    protected override void Send(Ship ship, int chl)
    {
        try { base.Send(ship, chl); }
        catch (Exception error) { TavoLog.Error($"MEWaves_Phalanx_2:_CreateUnit: {error}: mode={KzBattle.gameMode},id={KzBattle.missionId}"); }
    }
}

public class MEWaves_Phalanx_3() : Phalanx(3);

/// <summary>No mission uses it at present.</summary>
public class MEWaves_Phalanx_4() : Phalanx(4)
{
    protected override float Place(int i, int rowLength) => CentreFirst(i, rowLength);
}

/// <summary>Four rows at fixed places, one for each kind. Offset and counts play no part.</summary>
public abstract class Pyramid(params float[][] rows) : EnemyFormation
{
    protected virtual float PauseAfter(int row) => 1;

    protected override IEnumerable<Ship> Ships() =>
        rows.SelectMany((places, row) => places.Select((x, i) => new Ship(row, x, 0, i == places.Length - 1 ? PauseAfter(row) : 0.03f)));
}

public class MEWaves_Pyramid() : Pyramid([0], [200, -200], [250, 0, -250], [300, 100, -100, -300]);
public class MEWaves_Pyramid_Reverse() : Pyramid([300, 100, -100, -300], [250, 0, -250], [200, -200], [0]);

/// <summary>No mission uses it at present.</summary>
public class MEWaves_Pyramid_ReverseHollow() : Pyramid([300, -300], [250, -250], [200, -200], [0]);

/// <summary>No mission uses it at present.</summary>
public class MEWaves_Pyramid_Hollow() : Pyramid([0], [200, -200], [250, -250], [300, -300])
{
    protected override float PauseAfter(int row) => row == 1 ? 0.07f : 0.7f;
}
