using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A driver, what they give, and what it costs to train them or to send them away.</summary>
public class Kz2DriverInfoWindow : DriverFace, IOperButtonClickRefresh
{
    public const string windowName = "PopupDriverInfoWindow";

    public Text textLevelUpCost, textUninstallCost;
    public OperButtonList buttonList;

    DataDriver driver;
    Kz2GenericSource source;

    public void Show(SceneObject srcObject, Kz2GenericSource source, DataDriver driver, int slotId, OperButtonInfo[] buttonInfos)
    {
        this.source = source;
        this.driver = driver;
        buttonList.Show(Object, srcObject, buttonInfos, source, driver, slotId);
        Refresh();
    }

    public void Refresh()
    {
        ShowDriver(driver);
        var prices = new DriverPrices(source);
        textLevelUpCost.Content = $"{TavoLocalization.GetUI("LevelUpCost")} {prices.LevelUp(driver)}";
        textUninstallCost.Content = $"{TavoLocalization.GetUI("DriverUninstallCost")} {prices.uninstall}";
    }

    public void MC_OperButtonClickRefresh() => Refresh();
}

public class Kz2DriverOperButton : OperButton
{
    public Kz2GenericSource source => (Kz2GenericSource)data1;
    public DataDriver driver => (DataDriver)data2;
    public int slotId => (int)data3;
    public DriverPrices prices => new(source);

    protected override string iconFolder => "Driver/";
    protected override string TitleOf(string operation) => TavoLocalization.GetUI("DriverOperButton", operation);
}

/// <summary>Buys as many levels as the player can pay for, up to a number.</summary>
public class Kz2DriverOperButtonInfoLevelUp(int maxLevelAdd) : CheckedOperation<Kz2DriverOperButton>(LevelUpName(maxLevelAdd), KzAudio.UILevelUp)
{
    int AffordableLevels(Kz2DriverOperButton button)
    {
        var driver = button.driver;
        var levels = Deals.TargetLevel(driver.level, maxLevelAdd, ConfigCommon._.GenericUnitMaxLevel) - driver.level;
        while (levels > 0 && !button.prices.LevelUp(driver, levels).CheckBalance()) levels--;
        return levels;
    }

    protected override string ReasonAgainst(Kz2DriverOperButton button)
    {
        var driver = button.driver;
        var levels = AffordableLevels(button);
        var repetition = button.OfferLevels(levels, button.prices.LevelUp(driver, levels).ToString());
        if (driver.level >= Deals.playerLevel) return KzUIUtils.Msg("BaseLevelLimit");
        if (driver.level >= ConfigCommon._.GenericUnitMaxLevel) return KzUIUtils.Msg("MaxLevelLimit");
        return DriverPrices.Shortage(button.prices.LevelUp(driver)) ?? repetition;
    }

    protected override void Run(Kz2DriverOperButton button)
    {
        var driver = button.driver;
        var levels = AffordableLevels(button);
        if (Answers.WasSent(DataAPI.GenericUnits_DriverLevelUp(button.source.name, driver, levels, button.prices.LevelUp(driver, levels))))
            GuardAgainstDoubleClick(button);
    }
}

/// <summary>Sends the driver away for good.</summary>
public class Kz2DriverOperButtonInfoUninstallAndRemove() : CheckedOperation<Kz2DriverOperButton>("Uninstall", KzAudio.UIButtonClick)
{
    protected override string ReasonAgainst(Kz2DriverOperButton button) => DriverPrices.Shortage(button.prices.uninstall);

    protected override void Run(Kz2DriverOperButton button)
    {
        TavoModalDialogManager.ExitWindow(Kz2DriverInfoWindow.windowName, ModalDialogExitCode.Close);
        Feedback.Ask(TavoLocalization.GetUI("DriverRemoveMsg"), "DriverRemoveConfirm", () =>
        {
            var isStillThere = button.source.genericUnitData.GetDriverSlotInstall(button.slotId) == button.driver;
            if (!Deals.canSend || !isStillThere) return;
            DataAPI.GenericUnits_DriverUninstallAndRemove(button.source.name, button.slotId, button.driver, button.prices.uninstall);
            button.OnClickPostRefresh();
        }, KzAudio.UIDriverUninstall);
    }
}
