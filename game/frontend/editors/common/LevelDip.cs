using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The little nod of a level box: the number dips out of sight and comes back as the new one.</summary>
public static class LevelDip
{
    const float depth = 70, time = 0.1f;

    public static void Play(UiRect box, Action changeText)
    {
        Tween.Complete(box);
        var top = box.OffsetMax.Y;
        var bottom = box.OffsetMin.Y;
        Tween.Number(0, -depth, time, Shift).Loop(LoopKind.BackAndForth, 2).OnRealTime().Tag(box).OnDone(() => Shift(0));
        Tween.After(time, changeText).OnRealTime().Tag(box);

        void Shift(float y)
        {
            if (box.Object == null) return;
            box.OffsetMin = box.OffsetMin with { Y = bottom + y };
            box.OffsetMax = box.OffsetMax with { Y = top + y };
        }
    }
}
