using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An operation on the roster item that a <see cref="Kz2GenericInfoMainPanel"/> shows.</summary>
public class Kz2GenericOperButton : OperButtonBase
{
    public Kz2GenericInfoMainPanel panelInfo { get; private set; }

    protected override string iconFolder => "Generic/";
    protected override string TitleOf(string operation) => TavoLocalization.GetUI("GenericOperButton", operation);
    protected override IEnumerable<SceneObject> refreshed => [panelInfo.Object];

    public void Show(Kz2GenericInfoMainPanel panel, OperButtonInfo buttonInfo)
    {
        panelInfo = panel;
        Show(buttonInfo);
    }
}

public class Kz2GenericOperButtonList : OperButtonRow
{
    /// <summary>The first record stands at the right end, under the thumb.</summary>
    public void Show(Kz2GenericInfoMainPanel panel, OperButtonInfo[] buttonInfos)
    {
        Object.IsOn = buttonInfos is { Length: > 0 };
        Fill<Kz2GenericOperButton>(prefabOperButton, Enumerable.Reverse(buttonInfos ?? []), (button, info) => button.Show(panel, info));
    }
}
