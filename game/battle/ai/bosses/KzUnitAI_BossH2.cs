namespace Lampwarden.Game;

/// <summary>
/// A boss that launches craft only while it fights. Its escorts keep station until then. No ship flies with this pilot at present.
/// </summary>
public class KzUnitAI_BossH2 : KzUnitAI_Summoner
{
    public bool summonEnable;

    protected override void OnInit() => summonEnable = false;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame) => Fight(mayAdvance: true);
    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => Fight(mayAdvance: false);

    bool Fight(bool mayAdvance)
    {
        summonEnable = FindAnythingInReach();
        if (summonEnable) OnAttack(m_AttackTargetUnit);
        else if (mayAdvance) OnMoveTo(endOfLane);
        else OnIdle();
        return true;
    }
}
