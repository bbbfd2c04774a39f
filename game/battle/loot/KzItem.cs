using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A box that shows what has dropped. Touched or left alone, it names its loot and goes; the loot is counted already.</summary>
public class KzItem : Component, IPointerDown
{
    const float lifeTime = 10, lingerTime = 0.75f, growTime = 0.5f, shrinkTime = 0.3f, leastSoundGap = 0.05f;

    public static readonly Color colorTextPop = new(1, 0xED / 255f, 0);

    static float audioPlayTime;

    public SpriteRenderer sprite;

    public string categoryName { get; private set; } = "";
    public int count { get; private set; }
    public bool clickEnable { get; private set; }
    public bool applied { get; private set; }

    readonly Rocking rocking = new(15);
    float leftTime = lifeTime;

    protected override void Created()
    {
        Object.LocalScale = new Vector2(0.05f);
        Object.ScaleTo(1, growTime).Ease(Ease.OutElastic).OnDone(() => clickEnable = true);
    }

    public void Init(string dropCategoryName, int value, bool isHQ)
    {
        categoryName = dropCategoryName;
        count = value;
        sprite.Sprite = TavoResourceManager.instance.LoadAsset<Sprite>("GUI/DropItemIcon", categoryName);
        if (KzItemDropper.onItemDrop != null)
            Tween.After(lingerTime, () => KzItemDropper.onItemDrop?.Invoke(Object.Position2)).OnRealTime().Tag(this);
    }

    protected override void Frame()
    {
        leftTime -= Clock.Delta;
        rocking.Step(sprite.Object);
        if (!applied && (KzBattle.isGameStop || leftTime < 0)) Run(Apply(lingerTime));
    }

    public void OnPointerDown(PointerEvent data)
    {
        if (clickEnable) Run(Apply(0));
    }

    public IEnumerator Apply(float delay)
    {
        if (applied) yield break;
        applied = true;
        if (delay > 0) yield return Wait.Seconds(delay);

        Object.ScaleTo(0.01f, shrinkTime).Ease(Ease.Linear).OnDone(Object.Destroy);
        KzItemDropper.onItemGet?.Invoke(categoryName);
        if (MathF.Abs(Clock.Now - audioPlayTime) >= leastSoundGap)
        {
            audioPlayTime = Clock.Now;
            KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
        }
        if (categoryName == KzBattleLoot.money && count < 1) TellOfFullCargo();
        else if (NameOf(categoryName, count) is { } name) Tell(count >= 1 ? $"+{count} {name}" : name);
    }

    // A battle leaves only so much money. One box says so for all that come after it.
    void TellOfFullCargo()
    {
        if (!KzBattle.loot.isCargoFullTold) Tell(TavoLocalization.GetUI("SalvageFull"));
        KzBattle.loot.isCargoFullTold = true;
    }

    void Tell(string text) => BattleTextPopManager.DrawPunch(text, colorTextPop, Object.Position);

    static string NameOf(string category, int count) => category.Split('.', 2) switch
    {
        [var clazz and ("Account" or "PlayerItem" or "PlayerCollection"), var name] =>
            Worth.Word(count, clazz, name) ?? TavoLocalization.Get(clazz, name),
        [var clazz and (KzBattleLoot.blueprint or KzBattleLoot.part), ..] => TavoLocalization.Get(clazz),
        _ => null,
    };
}

/// <summary>Swings an icon like a pendulum; it swells a little at both ends of the swing.</summary>
/// <param name="speed">Degrees a second, as it passes the middle.</param>
class Rocking(float speed)
{
    const float pull = 30;

    public void Step(SceneObject icon)
    {
        var angle = Maths.AngleBetween(0, icon.LocalAngle + speed * Clock.Delta);
        speed += (angle > 0 ? -pull : pull) * Clock.Delta;
        icon.LocalAngle = angle;
        icon.LocalScale = new Vector2(1 + MathF.Abs(angle) / 90);
    }
}
