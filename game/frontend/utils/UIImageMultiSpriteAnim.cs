using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>An image that runs through its frames for ever: those given, or those numbered in a folder.</summary>
[Needs(typeof(Image))]
public class UIImageMultiSpriteAnim : Component
{
    public List<Sprite> sprites = [];
    public string abName = "GUI/EffectImage", spriteNamePrefix = "";
    public int startIndex, endIndex;
    public float durationTime = 0.5f;

    /// <summary>Seconds without a sprite between two rounds. Only an image with KeepsShape is unseen then.</summary>
    public float interval;

    readonly AnimImage anim = new(unscaleTime: true);

    protected override void Created()
    {
        if (sprites.Count == 0 && spriteNamePrefix != "")
            for (var i = startIndex; i <= endIndex; i++) sprites.Add(KzUIUtils.LoadSprite(abName, spriteNamePrefix + i));
        anim.Init(sprites, durationTime, TransparentRamp.None);
    }

    protected override void Start() => anim.Play(0, false, interval);
    protected override void Frame() => anim.OnUpdate(Get<Image>());
}
