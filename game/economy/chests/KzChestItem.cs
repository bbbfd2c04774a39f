using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A cell of a chest. It takes no taps until it turns out to be the prize.</summary>
[Needs(typeof(CanvasGroup))]
public class KzChestItem : RewardGridPanel
{
    public CanvasGroup cg => Get<CanvasGroup>();
    public string desc => reward.desc;
    public Color color => Common.qualityColors[Math.Clamp(reward.quality, 0, Common.qualityColors.Count - 1)];

    /// <summary>Its place on the strip, counted from the pointer.</summary>
    [NotAuthored]
    public float x
    {
        get => Object.Rect.AnchoredPosition.X;
        set => Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { X = value };
    }

    protected override void Created()
    {
        DisableClick();
        base.Created();
    }

    public override void Show(IReward reward)
    {
        DisableClick();
        base.Show(reward);
    }

    public void EnableClick() => cg.CatchesHits = true;
    public void DisableClick() => cg.CatchesHits = false;
}

/// <summary>A chest that opens picture by picture, and stays open. No screen uses it at present.</summary>
public class KzChestAnim : Component
{
    public Image image;
    public float durationTime = 2;
    public Sprite[] sprites_Normal = [], sprites_BpChest = [];

    Sprite[] sprites;
    float timer;
    bool isPlaying;

    public void Init(bool normalChest)
    {
        sprites = normalChest ? sprites_Normal : sprites_BpChest;
        isPlaying = true;
    }

    protected override void Enabled() => timer = 0;
    protected override void Disabled() => isPlaying = false;

    protected override void Frame()
    {
        if (!isPlaying || sprites.Length == 0) return;
        timer += Clock.RealDelta;
        image.Sprite = sprites[Math.Min(sprites.Length - 1, (int)(timer * sprites.Length / durationTime))];
    }
}

/// <summary>The chest of a mission on a map. It notes that it was pressed. No screen uses it at present.</summary>
public class KzChestIcon : Component, IPointerDown
{
    public bool clickStart { get; private set; }
    public float clickTimer { get; private set; }
    public int missionId { get; private set; }
    public bool isHardMode { get; private set; }

    public void Init(int missionId, bool isHardMode)
    {
        this.missionId = missionId;
        this.isHardMode = isHardMode;
    }

    public void OnPointerDown(PointerEvent data)
    {
        clickStart = true;
        clickTimer = 0;
    }
}
