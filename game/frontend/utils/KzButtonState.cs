using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Dims a plain button for as long as it cannot be pressed.</summary>
[Needs(typeof(Button))]
public class KzButtonState : Component
{
    static readonly Color deadLight = new(0.63f, 0.9f, 0.63f, 0.9f), deadText = new(0.7f, 0.7f, 0.7f, 0.7f);

    public Image light;
    public Text text;

    Color _colorOldLight, _colorOldText;

    protected override void Created()
    {
        if (text == null) text = Object.GetBelow<Text>(inactiveToo: true);
        if (text != null) _colorOldText = text.Color;
        if (light != null) _colorOldLight = light.Color;
        Frame();
    }

    protected override void Frame()
    {
        var isLive = Get<Button>().Interactable;
        if (text != null) text.Color = isLive ? _colorOldText : _colorOldText * deadText;
        if (light == null) return;
        light.Color = isLive ? _colorOldLight : deadLight;
        if (light.Get<KzBreathLight>() is { } breath) breath.On = isLive;
    }
}

/// <summary>Advice on healthy play. It stays only where the app's configuration asks for it.</summary>
public class KzChHealthGameAdvice : Component
{
    protected override void Start() => Object.IsOn = TavoAppTool.cfg.GetAppConfigBool("ChHealthGameAdvice", false);
}
