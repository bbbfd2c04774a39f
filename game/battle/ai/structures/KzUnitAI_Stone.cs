namespace Lampwarden.Game;

/// <summary>The pilot of a stone, which only lies in the way. No ship flies with this pilot at present.</summary>
public class KzUnitAI_Stone : KzUnitAI
{
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame) => true;
}
