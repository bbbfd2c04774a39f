using System.Numerics;

namespace Lampwarden.Game;

/// <summary>A boss that holds a line short of the middle. Once it has opened fire, that order stands while it flies on.</summary>
public class KzUnitAI_Boss4a : KzUnitAI
{
    protected override bool isBoss => true;
    protected override bool hasBossMusic => true;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (!IsInEntryZone() && FindAnythingInReach()) return StandAndFire(true);
        unit.MoveTo(new Vector2(x, holdLine));
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => StandAndFire(FindAnythingInReach());
}
