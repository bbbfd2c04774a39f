using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The drivers on board, in the order of their slots. Without any it hides.</summary>
public class Kz2GenericInfo_DriverListPanel : Component, IShowSource
{
    public Template prefabDriverIcon;

    public void MC_Show(Kz2GenericSource source)
    {
        PooledRows.Clear(Object);
        foreach (var (driver, _) in source.genericUnitData?.crew ?? [])
            PooledRows.Add<Kz2GenericInfoDriverIcon>(Object, prefabDriverIcon).Init(driver);
        Object.IsOn = Object.ChildCount > 0;
    }
}

[Needs(typeof(Button))]
public class Kz2GenericInfoDriverIcon : DriverFace
{
    public void Init(DataDriver driver)
    {
        ShowDriver(driver);
        textName.Content = NameWithLevel(driver, "\n");
        Get<Button>().Click = () =>
        {
            Feedback.Click();
            var gives = KzUtils.TextColor($"{NameOf(driver)}\n{driver.desc}", ColorOf(driver));
            TavoPopupHyperFixWidthWindow.ShowMsg(gives, Feedback.PointBeside(this, 1, 40));
        };
    }
}
