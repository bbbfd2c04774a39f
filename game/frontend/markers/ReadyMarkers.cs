using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A marker on a button whose ring turns, and whose label turns amber, while something is ready behind it.</summary>
public abstract class ReadyMarker : Component
{
    public Text text;
    public Image light;

    Color restText, restLight;
    bool renew;

    /// <summary>Its image is the marker, its first child the ring.</summary>
    protected abstract SceneObject marker { get; }
    protected abstract bool isReady { get; }

    protected override void Created()
    {
        if (text != null) restText = text.Color;
        if (light != null) restLight = light.Color;
    }

    protected override void Enabled() => Renew();

    /// <summary>Looks again in the next frame.</summary>
    public void Renew() => renew = true;

    protected override void Frame()
    {
        if (renew) Refresh();
        renew = false;
    }

    protected virtual void Refresh()
    {
        var ready = isReady;
        var ring = marker.FirstChild;
        marker.Get<Image>().On = ring.IsOn = ready;
        if (text != null) text.Color = ready ? Palette.Amber : restText;
        if (light != null) light.Color = ready ? Palette.Amber : restLight;
        if (ready && Tween.Count(ring) == 0) ring.TurnBy(360, 4).Ease(Ease.Linear).Loop().OnRealTime();
    }
}

/// <summary>Marks that a kind of ship can be unlocked.</summary>
public class KzResearchToDo : ReadyMarker
{
    /// <summary>True when only ships of the one type and class count.</summary>
    public bool useType;
    public GenericType type;
    public DefenceType unitType;

    protected override SceneObject marker => Object;
    protected override bool isReady => useType ? KzWorldData.units.HasReady(type, unitType) : KzWorldData.units.HasReady();
}

/// <summary>Marks that points for talents wait to be spent.</summary>
public class KzTechToDo : ReadyMarker
{
    protected override SceneObject marker => Object;
    protected override bool isReady => KzWorldData.talentTech.techPointLeft > 0;

    public void MC_Renew() => Renew();
}

/// <summary>Marks that money waits in the settlements. Without any, the button is dead.</summary>
[Needs(typeof(Button))]
public class KzSettlementButton : ReadyMarker
{
    public SceneObject goTodo;

    protected override SceneObject marker => goTodo;
    protected override bool isReady => KzWorldData.settlement.HasMoneyAmount();

    protected override void Refresh()
    {
        base.Refresh();
        Get<Button>().Interactable = goTodo.IsOn = KzWorldData.settlement.HasSettlement();
        if (!goTodo.IsOn) text.Color = Palette.Faint;
    }
}
