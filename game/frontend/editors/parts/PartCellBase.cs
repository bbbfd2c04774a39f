using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>How a part looks in a cell: its picture, kind, quality, level, stars and mark.</summary>
[Needs(typeof(CanvasGroup))]
public abstract class PartCellBase : Component
{
    public Image imagePartIcon, imageQuality, imageType;
    public Text textLevel, textStar;
    public PartUserFlagIcon userFlagIcon;

    bool showUserFlagIcon;

    public DataPart partData { get; private set; }

    protected void ShowPart(DataPart part, bool withUserFlag)
    {
        partData = part;
        showUserFlagIcon = withUserFlag;
        Object.IsOn = true;
        Refresh();
    }

    public void Hide()
    {
        partData = null;
        QualityEffectManager.Free(Object.Rect);
        Object.IsOn = false;
    }

    public virtual void Refresh()
    {
        var known = partData is { isValid: true } ? partData : null;
        if (partData == null) imagePartIcon.Sprite = IconCacheManager.none;
        else imagePartIcon.Sprite = known != null ? IconCacheManager.PartIcon(known.name) : IconCacheManager.unknown;
        imageQuality.On = partData != null;
        if (partData != null) imageQuality.Color = PartQuality.GetColor(partData.quality).WithAlpha(imageQuality.Alpha);
        if (imageType != null) imageType.On = known != null;
        if (imageType != null && known != null) imageType.Sprite = IconCacheManager.PartKind(known.sub);
        if (textLevel != null) textLevel.Content = known?.level.ToString();
        if (textStar != null) textStar.Content = known is { star: > 0 } ? "+" + known.star : "";
        if (userFlagIcon != null) userFlagIcon.Init(showUserFlagIcon ? known : null);

        if (known != null) QualityEffectManager.Get(Object.Rect, known.quality, known.star);
        else QualityEffectManager.Free(Object.Rect);
    }

    /// <summary>The player has looked at the part, so it is new no more.</summary>
    public void MarkSeen()
    {
        if (!partData.isNew || !Deals.canSend) return;
        partData.DTRL_UnsetUserFlag_New();
        Refresh();
    }
}

/// <summary>The mark in a cell's corner: new, or else locked.</summary>
public class PartUserFlagIcon : Component
{
    const float lookEvery = 0.25f;

    public Color colorNew, colorLock;
    public Sprite spriteNormal, spriteLock;
    public SceneObject goIcon;
    public Image imageIcon, imageCircle;

    DataPart dataPart;
    string shownFlags;
    float timer;

    public void Init(DataPart part)
    {
        dataPart = part;
        Refresh();
    }

    public void Refresh()
    {
        shownFlags = dataPart?.userFlag;
        goIcon.IsOn = dataPart is { isNew: true } or { isLock: true };
        if (!goIcon.IsOn) return;
        imageIcon.Sprite = dataPart.isNew ? spriteNormal : spriteLock;
        imageCircle.Color = dataPart.isNew ? colorNew : colorLock;
    }

    protected override void Frame()
    {
        timer += Clock.RealDelta;
        if (timer < lookEvery) return;
        timer = 0;
        if (dataPart?.userFlag != shownFlags) Refresh();
    }
}
