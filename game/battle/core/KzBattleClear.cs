using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Frees what a battle has left, a group in each frame, so that the result screen does not stutter.</summary>
public class KzBattleClear : Component
{
    public static KzBattleClear instance;

    public bool cleanUp { get; private set; }

    protected override void Created() => instance = this;

    public IEnumerator Clear()
    {
        Guarded(TavoMsgScrollManager.Clear);
        Guarded(FreeBases);
        Guarded(BattleTextPopManager.FreeAll);
        Guarded(UnitManager.Clear);
        yield return null;
        Guarded(BulletManager.Clear);
        yield return null;
        Guarded(BuffManager.Clear);
        yield return null;
        Guarded(EffectManager.Clear);
        cleanUp = true;
    }

    static void FreeBases()
    {
        IEnumerable<Unit>[] rows = [.. KzBattle.baseTurrets, .. KzBattle.baseUnits];
        foreach (var unit in rows.SelectMany(row => row ?? []))
            if (unit != null) unit.ForceFree();
    }

    // Whatever goes wrong, the player must get back to the lobby. What is left goes with the scene.
    static void Guarded(Action step)
    {
        try { step(); }
        catch (Exception error) { TavoLog.Exception(error, "Clearing the battle"); }
    }

    protected override void Destroyed()
    {
        TavoTimeScaleManager.Clear(1);
        Tween.KillAll(KzFirstLoading.lobbyScene);
    }
}
