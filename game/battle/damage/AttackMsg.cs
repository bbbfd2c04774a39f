using System.Diagnostics;

namespace Lampwarden.Game;

public enum AttackMsgType { DamageArmor, DamageUnit }

/// <summary>The place to watch every hit from, for whoever balances the game. Without TRACE_HITS the calls are not even compiled.</summary>
public static class AttackMsg
{
    [Conditional("TRACE_HITS")]
    public static void Msg(AttackInfo info, TargetPick target, Unit fromUnit, IDamageSource source, AttackMsgType type,
        params object[] parameters) { }
}
