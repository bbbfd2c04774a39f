using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

// For scripts that are there for their pictures.
sealed partial class Driver
{
    /// <summary>A picture once nothing slides, fades or is being written any more. What moves for ever is taken as it is.</summary>
    static IEnumerable View(string name)
    {
        const float calm = 0.3f, longest = 3;
        var seen = Writing();
        for (float began = Clock.RealNow, changed = began; Clock.RealNow < changed + calm && Clock.RealNow < began + longest;)
        {
            foreach (var wait in Idle()) yield return wait;
            var now = Writing();
            if (GameClient.isInWaiting || !now.SequenceEqual(seen)) (seen, changed) = (now, Clock.RealNow);
        }
        foreach (var wait in Picture(name)) yield return wait;
    }

    /// <summary>A dialog that no veteran meets, as it is shown to those who do.</summary>
    static IEnumerable OpenRare(string dialog)
    {
        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        switch (dialog)
        {
            case "drill":
                KzMsgBoxBattleTutorialInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Movie, id = 1 });
                break;
            case "suggestion":
                KzFleetSuggestFleetUpgradePanel.CheckIsNeedShow();
                var hasBetterParts = KzFleetSuggestPartChangePanel.CheckIsNeedShow();
                TavoModalDialogManager.ShowWindow("MessageBoxFleetSuggest").Get<KzMsgBoxFleetSuggest>().Init(hasBetterParts);
                break;
            case "pack":
                var rewards = RewardFactory.Create(ConfigPrivilege.GetVipReward(10));
                MessageBoxRewardList.ShowWindow(rewards, TavoLocalization.GetUI("Briefing", "Rewards"), Palette.Amber);
                break;
            case "purse":
                TavoModalDialogManager.ShowWindow("MessageBoxOKBig").Get<TavoMessageBox>().Init().ShowMsg("MoneyLimitMsg").ShowOK("OK");
                break;
            case "prologue":
                TavoModalDialogManager.ShowWindow("MessageBoxStory").Get<KzMsgBoxStory>().Init("S0");
                break;
            case "rewards":
                var many = Enumerable.Range(1, 4).SelectMany(level => RewardFactory.Create(ConfigPrivilege.GetVipReward(2 * level)));
                MessageBoxRewardList.ShowWindow2([.. many], TavoLocalization.GetUI("Briefing", "Rewards"), Palette.Amber);
                break;
            case "download":
                var size = KzFirstLoading.SizeText(52_300_000);
                TavoModalDialogManager.ShowWindow("MessageBoxOKDownload").Get<TavoMessageBox>()
                    .ShowMsgWithText(string.Format(TavoLocalization.GetUI("InitUI", "DownloadConfirmText"), size))
                    .ShowLabelWithText(TavoLocalization.GetUI("InitUI", "DownloadConfirmTitle"))
                    .ShowOKWithText(TavoLocalization.GetUI("InitUI", "DownloadConfirmButton"));
                break;
            case "scrap":
                var dust = new RewardPlayerItem("StarDust", 12, -1).desc;
                Feedback.Ask(TavoLocalization.FormatUIType("Default", "PartResolveConfirmMsg_Normal", dust), "PartResolveConfirm", () => { },
                    window: "MessageBoxPartResolveConfirmNormal");
                break;
            case "starred-scrap":
                var core = new RewardPlayerItem("StarCore", 3, -1).desc;
                const int bills = 60;
                var question = TavoLocalization.FormatUIType("Default", "PartResolveConfirmMsg_StarUp_RandomQuality", bills, core);
                var box = Feedback.Ask(question, "PartResolveConfirm", () => { }, window: "MessageBoxPartResolveConfirmStarUp");
                box.Object.GetBelow<TavoNetButton>().textTips.Content = new TavoAmount(bills).Prefix(ConfigInlineIcon.Get("Bill")).ToString();
                break;
            case "flagship":
                var cinders = new PlayerData();
                cinders.LoadNone();
                cinders.faction = KzConst.rebelFaction;
                var name = PrefabUnitDefine.GetAllPrefabUnitsName()[0];
                var flagship = new Kz2GenericSource(ModelExhibitNode.nodeInvisible, cinders, GenericType.PrefabUnit, name);
                var window = TavoModalDialogManager.ShowWindow("PopupComputerPrefabUnitInfoWindow");
                window.Get<TavoModalDialogPopup>().Show(Screen.Center, false);
                window.Object.GetBelow<Kz2GenericInfoMainPanel>(inactiveToo: true).Show(flagship, null);
                break;
            default: throw new StepFailed("there is no such dialog.");
        }
    }

    static List<(int Letters, Vector2 Place)> Writing() =>
        [.. Everywhere<Text>().Select(text => (text.Content.Length, PlaceOf(text.Object)))];
}
