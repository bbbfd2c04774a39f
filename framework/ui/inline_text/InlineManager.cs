namespace Lampwarden.Framework;

/// <summary>Knows the icons that texts may carry.</summary>
public class InlineManager
{
    readonly Dictionary<string, SpriteAsset> tagToAsset = [];
    readonly Dictionary<string, SpriteInforGroup> tagToSIG = [];
    readonly Dictionary<int, SpriteAsset> idToAsset = [];
    readonly Dictionary<int, Dictionary<string, SpriteInforGroup>> idTagToSIG = [];

    public static InlineManager instance { get; private set; }

    public static void Init() =>
        instance = new InlineManager([TavoResourceManager.instance.LoadAsset<SpriteAsset>("GUI/CommonIcon", "InlineIcon/Icon32")]);

    internal InlineManager(IEnumerable<SpriteAsset> assets)
    {
        TavoLog.Debug2("InlineManager Initialize");
        foreach (var asset in assets)
            if (asset != null) Take(asset);
    }

    // Adds an asset's icons. Of several with the same name the first counts.
    void Take(SpriteAsset asset)
    {
        if (!idToAsset.TryAdd(asset.Id, asset)) TavoLog.Error("InlineManager2: duplicated asset id , id=" + asset.Id);
        if (!idTagToSIG.TryGetValue(asset.Id, out var own)) idTagToSIG[asset.Id] = own = [];
        foreach (var group in asset.ListSpriteGroup)
        {
            if (tagToSIG.TryAdd(group.Tag, group)) tagToAsset[group.Tag] = asset;
            else TavoLog.Error("InlineManager2: same tag in spriteAsset, tag=" + group.Tag);
            own.TryAdd(group.Tag, group);
        }
    }

    public SpriteAsset GetSpriteAsset(string tag) => Find(tagToAsset, tag, "tag");
    public SpriteAsset GetSpriteAsset(int id) => Find(idToAsset, id, "id");
    public SpriteInforGroup GetSpriteInforGroup(string tag) => Find(tagToSIG, tag, "tag");
    public SpriteInforGroup GetSpriteInforGroup(int id, string tag) => Find(idTagToSIG, id, "id") is { } groups ? Find(groups, tag, "tag") : null;

    static TValue Find<TKey, TValue>(Dictionary<TKey, TValue> known, TKey key, string kind) where TValue : class
    {
        if (known.TryGetValue(key, out var found)) return found;
        TavoLog.Error($"InlineManager2: {kind} not found: {key}");
        return null;
    }
}
