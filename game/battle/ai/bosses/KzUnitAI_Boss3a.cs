using System.Numerics;

namespace Lampwarden.Game;

/// <summary>A boss that comes a fixed distance into the field and stays there.</summary>
public class KzUnitAI_Boss3a : KzUnitAI
{
    const float march = 1125;

    float _dst;

    protected override bool isBoss => true;
    protected override bool hasBossMusic => true;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (isFirstFrame) _dst = y + forward * march;
        if (!IsInEntryZone() && FindAnythingInReach()) return StandAndFire(true);
        CeaseFire();
        unit.MoveTo(new Vector2(x, _dst));
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => StandAndFire(FindAnythingInReach());
}
