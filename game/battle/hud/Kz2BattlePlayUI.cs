using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The display over a lane battle, with the health of both bases.</summary>
public class Kz2BattlePlayUI : LaunchHud
{
    /// <summary>Notices lie over the enemy's base, and leave the aim and the fight at its turrets in view.</summary>
    const float noticesLift = 156;

    public static Kz2BattlePlayUI instance;

    public Image imageMyHpBar, imageEnemyHpBar;

    /// <summary>What the computer that plays the enemy has in mind; filled only while it is shown.</summary>
    public Text textAnalysis;

    public override LaunchStyle style { get; } =
        new(FlashesWhenReady: true, ShowsLimits: true, BreathesWhenLit: false, FlagshipSoundsAtDrop: false, MarkScale: 1);

    protected override (float First, float Later) questTime => (5, 3);

    protected override void Created() => instance = this;
    protected override void Enabled() => TavoMsgScrollManager.Lift(noticesLift);
    protected override void Disabled() => TavoMsgScrollManager.Lift(0);

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }

    protected override void Frame()
    {
        if (player0Building == null) return;
        var battle = Kz2BattleMain.instance;
        imageMyHpBar.FillAmount = (float)battle.baseHulls[0].curHp / battle.baseHulls[0].hp;
        imageEnemyHpBar.FillAmount = (float)battle.baseHulls[1].curHp / battle.baseHulls[1].hp;
        ShowQuest(battle.questInfo);
        if (textAnalysis != null && textAnalysis.Object.IsActive) textAnalysis.Content = battle.enemyAi.ToText();
    }
}
