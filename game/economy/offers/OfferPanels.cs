using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The rows of the shop or of the forge, one for each offer. They are made while the game loads and lent to the screens, so
/// that opening a page costs nothing.
/// </summary>
/// <param name="home">Where they wait while no screen holds them.</param>
/// <param name="folder">Of their templates, unless an update brings newer ones.</param>
class OfferPanels<TOffer, TPanel>(SceneObject home, string folder, Func<TOffer, (string Name, string Template)> describe, Action<TPanel, TOffer> bind)
    where TPanel : Component
{
    const string bundle = "GUI/Prefab";
    const int panelsInAFrame = 10;

    readonly Dictionary<TOffer, TPanel> panels = [];

    public IEnumerator MakeAll(IReadOnlyList<TOffer> offers, LoadWait wait, Action onDone)
    {
        wait.totalCount = offers.Count;
        foreach (var offer in offers)
            if (Make(offer) != null && ++wait.completeCount % panelsInAFrame == 0) yield return null;
        wait.isDone = true;
        onDone();
    }

    TPanel Make(TOffer offer)
    {
        var (name, templateName) = describe(offer);
        var template = TavoResourceManager.instance.LoadAsset<Template>(bundle, templateName) ?? Resources.Load<Template>($"{folder}/{templateName}");
        if (template == null) return null;
        var panel = template.Copy<TPanel>(home);
        panel.Object.Name = name;
        bind(panel, offer);
        panel.Object.IsOn = false;
        return panels[offer] = panel;
    }

    /// <summary>The row of an offer; null without a template. A row that has gone down with its screen is made again.</summary>
    public TPanel Get(TOffer offer) => !panels.TryGetValue(offer, out var panel) ? null : panel != null ? panel : Make(offer);

    public void TakeBack()
    {
        foreach (var panel in panels.Values.Where(panel => panel != null))
        {
            panel.Object.IsOn = false;
            if (panel.Object.Parent != home) panel.Object.SetParent(home, keepPlace: false);
        }
    }

    public void DestroyAll()
    {
        foreach (var panel in panels.Values.Where(panel => panel != null)) panel.Object.Destroy();
        panels.Clear();
    }
}
