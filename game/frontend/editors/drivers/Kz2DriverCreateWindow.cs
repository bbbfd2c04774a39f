using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Hires a driver by chance, shows who has come, and offers to try again for the same price.</summary>
public class Kz2DriverCreateWindow : DriverFace
{
    const float searchTime = 1, appearTime = 0.2f;

    // The most draws in search of another driver. Where only one driver can come, the same one comes again.
    const int mostDraws = 50;

    public SceneObject panelInProgress, tfDriverIcon;
    public CanvasGroup panelDriverInfo;
    public Image imageProgress;
    public Text textCreateAgainCost;
    public TavoNetButton buttonCreateAgain;

    readonly InputHold input = new();
    Kz2GenericSource source;
    DataDriver driver;

    AmountChangeList price => new DriverPrices(source).create;

    public void Show(Kz2GenericSource source, int slotId)
    {
        this.source = source;
        driver = new DataDriver();
        buttonCreateAgain.clickAudio = KzAudio.None;
        buttonCreateAgain.AddListener(_ => OnClickRecreate(), OnCheckRecreate, KzUIUtils.ButtonClickError);
        Run(AwaitDriver(Roll() ? DataAPI.GenericUnits_DriverAddAndInstall(source.name, slotId, driver, price) : null));
    }

    protected override void Disabled() => input.Set(false);

    bool OnCheckRecreate(TavoButton button) => Feedback.Allows(button, DriverPrices.Shortage(price));

    /// <summary>Makes the driver somebody else. False, with nothing changed, when that could not be paid and sent.</summary>
    bool Roll()
    {
        if (!Deals.canSend || !price.CheckBalance()) return false;
        var before = (driver.name, driver.quality);
        for (var draws = 0; draws < mostDraws; draws++)
        {
            if (InfoDriver.RandomDriver(source.type, source.name) is not { } kind) return false;
            driver.name = kind.name;
            driver.quality = ConfigDriver.RandomGet_Quality();
            driver.level = 1;
            driver.star = 0;
            if ((driver.name, driver.quality) != before) break;
        }
        return true;
    }

    // The first time the player is told that the driver is lost; later only good ones are worth a question.
    void OnClickRecreate()
    {
        var progress = KzProgressSetting.instance;
        if (progress.DriverGiveupMsgShown && driver.quality < PartQuality.Excellent2)
        {
            Recreate();
            return;
        }
        Feedback.Click();
        var question = progress.DriverGiveupMsgShown ? "DriverRecreateMsg_HQ" : "DriverRecreateMsg_First";
        Feedback.Ask(TavoLocalization.GetUI(question), "DriverRecreate", Recreate, KzAudio.None);
        progress.DriverGiveupMsgShown = true;
        KzProgressSetting.Save();
    }

    void Recreate()
    {
        if (!Roll()) return;
        Feedback.Play(KzAudio.UIDriverCreate);
        Run(AwaitDriver(DataAPI.GenericUnits_DriverRecreate(source.name, driver, price)));
    }

    /// <summary>The bar takes its second however fast the server answers.</summary>
    IEnumerator AwaitDriver(TavoRequest request)
    {
        ShowSearch(true);
        for (imageProgress.FillAmount = 0; !Answers.HasFailed(request) && (imageProgress.FillAmount < 1 || !request.isRspOK);)
        {
            yield return null;
            imageProgress.FillAmount = Math.Min(1, imageProgress.FillAmount + Clock.RealDelta / searchTime);
        }
        ShowSearch(false);
        if (Answers.HasFailed(request))
        {
            Answers.TellFailure(request);
            Get<TavoModalDialog>().Exit(ModalDialogExitCode.Cancel);
        }
        else Present();
    }

    void ShowSearch(bool isSearching)
    {
        panelInProgress.IsOn = isSearching;
        panelDriverInfo.Object.IsOn = !isSearching;
        input.Set(isSearching);
    }

    void Present()
    {
        Feedback.Play(KzAudio.UIDriverInstall);
        ShowDriver(driver);
        textCreateAgainCost.Content = price.ToString();
        buttonCreateAgain.UpdateState();

        Tween.Kill(this);
        panelDriverInfo.Alpha = 0;
        panelDriverInfo.FadeTo(1, appearTime).OnRealTime().Tag(this);
        tfDriverIcon.LocalScale = new Vector2(0.1f);
        tfDriverIcon.ScaleTo(1, appearTime).OnRealTime().Tag(this);
    }
}
