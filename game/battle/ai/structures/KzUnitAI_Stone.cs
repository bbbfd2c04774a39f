namespace Lampwarden.Game;

/// <summary>Lies in the way.</summary>
public class KzUnitAI_Stone : KzUnitAI
{
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame) => true;
}
