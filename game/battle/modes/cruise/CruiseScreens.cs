using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzBattleCruisePlayUI : FleetBattlePlayUI
{
    protected override string FleetName(int side) =>
        KzUtils.GetCruiseFleetNameWithUserName(KzBattleCruiseMain.FleetOf(side), KzBattleCruiseMain.OwnerOf(side));
}

/// <summary>The end of a cruise battle: against whom it was, and what it has brought.</summary>
/// <param name="star">1 for a victory, 0 for a defeat.</param>
public abstract class CruiseResultUI(int star) : FleetResultUI
{
    protected override string enemyName => KzUtils.GetCruiseFleetNameWithUserName(KzBattleCruiseMain.FleetOf(1), KzBattleCruiseMain.OwnerOf(1));

    public override void PrepareData() => panelReward.MissionCompletePrepareData(_mode, _missionId, _diffcult, star, oldStar: 0);
    public override void Show() => Appear();
    protected override void Return() => KzBattleCruiseMain.ReturnToFleet();
}

public class KzBattleCruiseWinUI() : CruiseResultUI(star: 1)
{
    public Text textWinPointAdd;

    public override void Init(KzGameMode mode, int missionId, int diffcult)
    {
        base.Init(mode, missionId, diffcult);
        ShowPoints(ConfigCruise.GetWinPoint(KzGlobalBattleCruise.enemyInfo.mode));
    }

    protected override void Reveal()
    {
        if (panelReward.reqMissionComplete.rspCode == RspCode.Doubted)
        {
            ShowPoints(0);
            textWinPointAdd.Color = Palette.Faint;
        }
        base.Reveal();
    }

    void ShowPoints(int points) => textWinPointAdd.Content = TavoLocalization.FormatUIType("Cruise", "WinPointAddTextFormat", points);
}

public class KzBattleCruiseLoseUI() : CruiseResultUI(star: 0);
