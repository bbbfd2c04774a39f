namespace Lampwarden.Game;

/// <summary>Advances until something is in reach, and never fires.</summary>
public class KzUnitAI_NoAttack : KzUnitAI
{
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        HaltOrAdvance(FindAnythingInReach());
        return true;
    }
}
