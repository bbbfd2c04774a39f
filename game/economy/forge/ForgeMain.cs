using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The forge: its offers, the rows that show them, and the clock that renews their limits.</summary>
public class ForgeMain : Component
{
    public static ForgeMain instance { get; private set; }
    public static bool isResObjectLoaded { get; private set; }

    static List<Forge> normal = [];
    static OfferPanels<Forge, ForgeItemPanel> panels;
    static float timer;

    public static void New()
    {
        if (instance == null)
        {
            instance = new SceneObject(nameof(ForgeMain)).Add<ForgeMain>();
            Scene.Keep(instance.Object);
        }
        ClearAll();
    }

    public static void ClearAll() => ResObjectClear();

    public static void ResObjectClear()
    {
        if (instance != null) instance.StopAll();
        panels?.DestroyAll();
        normal = [];
        panels = null;
        isResObjectLoaded = false;
    }

    public static LoadWait ResObjectLoad()
    {
        if (panels != null) return new LoadWait { isDone = true };
        normal = [.. InfoForge.normalList.offers.Where(row => row.enable).Select(row => new Forge(row)).Where(forge => forge.valid)];

        var wait = new LoadWait();
        panels = new(instance.Object, "GUI/Forge", forge => (forge.fullName, TemplateOf(forge)), (panel, forge) => panel.New(forge));
        instance.Run(panels.MakeAll(normal, wait, () => isResObjectLoaded = true));
        return wait;
    }

    static string TemplateOf(Forge forge) => forge.infoForge.itemPanelName is { Length: > 0 } own ? own : "ForgeItemNormal";

    /// <summary>Called at every login.</summary>
    public static void UserObjectLoad()
    {
        foreach (var forge in normal) forge.Init();
        KzWorldData.forgeRecords.LazyPush();
    }

    /// <summary>The lobby calls it in every frame.</summary>
    public static void Update()
    {
        if (!TavoNetworkTime.isStateOK || !GameClient.isLoginOK) return;
        timer += Clock.RealDelta;
        if (timer > 1) RefreshAll();
    }

    public static void RefreshAll()
    {
        timer = 0;
        foreach (var forge in normal) forge.OnTimeUpdate(TavoNetworkTime.time);
    }

    /// <param name="type">There is only "Normal".</param>
    public static List<Forge> GetList(string type) => normal;

    public static ForgeItemPanel GetItemPanel(Forge forge) => panels?.Get(forge);
    public static void Recycle() => panels?.TakeBack();
}
