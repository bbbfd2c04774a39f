namespace Lampwarden.Game;

/// <summary>What a battle brings, and by which rules.</summary>
public class KzBattleLoot
{
    /// <summary>None for battles without luck.</summary>
    public ConfigGoodLuckDrop goodLuckDrop;

    /// <summary>The content level of the battle.</summary>
    public int CLevel;
    public readonly DtrlPlayerStateGoodLuckBattleDrop dtrlGoodLuckBattleDrop;

    /// <param name="isBattleKz">A lane battle, played or not.</param>
    public KzBattleLoot(bool isBattleKz) => dtrlGoodLuckBattleDrop = new(isBattleKz, this);
}
