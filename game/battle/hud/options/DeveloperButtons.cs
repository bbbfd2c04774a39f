using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// For whoever works on a battle: put one on a button of the scene, and take it out again before the game ships.

/// <summary>Goes through the camera's sets of image effects.</summary>
public class Kz2BattleTestPPEffect : BattleOptionButton
{
    public string[] pf = [];

    int i;

    protected override void OnClick()
    {
        var pp = Camera.Main.Get<PostProcessing>();
        if (pp == null) return;
        i = (i + 1) % pf.Length;
        Object.GetBelow<Text>().Content = pp.Profile = pf[i];
        PlayClick();
    }
}

public class Kz2BattleTestSpeed : BattleOptionButton
{
    public Text text;

    int speedUp;

    protected override void OnClick()
    {
        speedUp = (speedUp + 1) % 2;
        TavoTimeScaleManager.gameTimeScale = speedUp + 1;
        text.Content = $"测试\nx {TavoTimeScaleManager.gameTimeScale:F1}";
    }
}

/// <summary>Wins at once, with a part and a blueprint as loot.</summary>
public class Kz2BattleTestWin : BattleOptionButton
{
    protected override void OnClick()
    {
        var count = 0;
        KzBattle.loot.GetDrop(KzBattleLoot.part, ref count, true);
        KzBattle.loot.GetDrop(KzBattleLoot.blueprint, ref count, true);
        BattleMain.current.GameEnd(0);
    }
}
