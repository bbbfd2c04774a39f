using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A driver's portrait and words, in the colour of the driver's quality. Templates need not have all texts.</summary>
public abstract class DriverFace : Component
{
    public Image iconDriver, iconQuality;
    public Text textName, textLevel, textDesc;

    protected static Color ColorOf(DataDriver driver) => Common.driverQualityColors[driver?.quality ?? 0];
    protected static string NameOf(DataDriver driver) => TavoLocalization.GetCore("Driver", driver.name);
    protected static string NameWithLevel(DataDriver driver, string between = " ") =>
        NameOf(driver) + between + TavoLocalization.Format("LevelText", driver.level);

    /// <param name="driver">Null for nobody.</param>
    protected void ShowDriver(DataDriver driver)
    {
        iconDriver.Sprite = driver != null ? IconCacheManager.DriverIcon(driver) : IconCacheManager.none;
        iconQuality.Color = ColorOf(driver);
        if (textLevel != null) textLevel.Content = driver?.level.ToString();
        if (textName != null) (textName.Content, textName.Color) = (driver != null ? NameOf(driver) : "", ColorOf(driver));
        if (textDesc != null) (textDesc.Content, textDesc.Color) = (driver?.desc, ColorOf(driver));
    }
}

/// <summary>The drivers of another player's ship, one child for each slot.</summary>
public class GenericUnitDriverListView : Component
{
    public SceneObject drvierGridPanel;

    public void Init(Kz2GenericSource source)
    {
        if (source.genericUnitData is not { } ship) return;
        foreach (var (slot, cell) in drvierGridPanel.OfChildren<GenericUnitDriverListViewGrid>().Index())
            if (cell.Object.IsOn = slot < ship.driverInstall.Count) cell.Init(ship, slot);
    }
}

public class GenericUnitDriverListViewGrid : DriverFace
{
    public SceneObject portrait;

    public void Init(DataGenericUnitEx ship, int slot)
    {
        var driver = ship.GetDriverSlotInstall(slot);
        ShowDriver(driver);
        portrait.IsOn = textDesc.Object.IsOn = driver != null;
        var name = driver != null ? NameWithLevel(driver) : TavoLocalization.Get("DriverNoInstall");
        textName.Content = $"{TavoLocalization.Get("DriverSlot")} {slot + 1} · {name}";
    }
}
