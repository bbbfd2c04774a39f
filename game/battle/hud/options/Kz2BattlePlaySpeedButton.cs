using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Changes between the usual speed and a faster one, for players who have that privilege.</summary>
[Order(-200)]
public class Kz2BattlePlaySpeedButton : BattleOptionButton
{
    /// <summary>The last of the speeds is only for developers, who can store it by hand.</summary>
    const int stepsOfPlayer = 2;

    public static readonly float[] timeSpeed = [1, 1.5f, 2];
    public static Kz2BattlePlaySpeedButton instance;

    /// <summary>Lane battles and breakthroughs share one speed, all other battles another.</summary>
    public bool isBattleKz;
    public Text text;
    public Image icon;

    TavoPerfInt option => isBattleKz ? KzOption.battlePlaySpeedBattleKz : KzOption.battlePlaySpeedCruise;
    int step => Math.Clamp(option, 0, timeSpeed.Length - 1);

    protected override void Created()
    {
        base.Created();
        instance = this;
    }

    /// <summary>Lets time run at the stored speed; false in a scene without the button.</summary>
    public static bool LoadState()
    {
        if (instance == null) return false;
        instance._UpdateState();
        return true;
    }

    /// <summary>Hurries a battle that drags on, without storing the speed.</summary>
    public static void SetTempSpeedUp(int speed)
    {
        if (instance == null || instance.step >= speed) return;
        if (TavoTimeScaleManager.gameTimeScale < timeSpeed[speed] - 0.001f) instance.RunAt(speed);
    }

    void _UpdateState()
    {
        if (!ConfigPrivilege.battlePlaySpeed)
        {
            text.Color = new Color(0.5f, 0.5f, 0.5f);
            if (icon != null) icon.Color = text.Color;
            KzOption.battlePlaySpeedBattleKz.value = KzOption.battlePlaySpeedCruise.value = 0;
        }
        RunAt(step);
    }

    void RunAt(int speed)
    {
        TavoTimeScaleManager.gameTimeScale = timeSpeed[speed];
        text.Content = $"x{timeSpeed[speed]:F1}";
    }

    protected override void OnClick()
    {
        PlayClick(ConfigPrivilege.battlePlaySpeed);
        if (!ConfigPrivilege.battlePlaySpeed)
        {
            Say(TavoLocalization.FormatSceneType("Msg", "BattlePlaySpeed", ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.BattlePlaySpeed)));
            return;
        }
        option.value = (step + 1) % stepsOfPlayer;
        RunAt(step);
        SystemOptionHelper.ApplyDisplayEffectLevel(isBattleKz);
    }
}
