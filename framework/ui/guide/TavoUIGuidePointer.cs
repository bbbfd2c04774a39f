using System.Numerics;
using Lampwarden.Engine;
using static Lampwarden.Framework.TavoUIGuideInputActionType;

namespace Lampwarden.Framework;

/// <summary>A hand that shows the gesture which the player is to make. How it looks while it does so is up to those who listen.</summary>
public class TavoUIGuidePointer : Component
{
    const float showTime = 0.3f, longFrame = 0.5f;

    /// <summary>Where the hand stands beside the area, in sizes of that area.</summary>
    public Vector2 dir;
    public Text text;

    [NotAuthored] public Action<float> onShow, onLoop, onPress, onDragMove, onDragRelease;
    [NotAuthored] public Action<float, float> onDragPress;

    TavoUIGuideFocus[] _focus;
    TavoUIGuideInfoPointer _info;
    float _timer, _moveTimer;
    int _state;

    public void Show(TavoUIGuideFocus[] focus, TavoUIGuideInfoPointer info)
    {
        _focus = focus;
        _info = info;
        if (!focus[0].isValid || info.inputAction is None or TouchAnywhere || info.inputAction == Drag && !focus[1].isValid) return;
        _timer = showTime;
        _state = 0;
        Object.IsOn = true;
        Frame();
        onShow?.Invoke(showTime);
        if (text == null) return;
        text.Content = TavoUIGuide.instance.GetLangText(info.textKey);
        text.Object.IsOn = false;
    }

    public void Hide()
    {
        Object.IsOn = false;
        _focus = null;
        _info = null;
    }

    protected override void Frame()
    {
        if (_focus == null || _info == null) return;
        var delta = Clock.RealDelta > longFrame ? 0 : Clock.RealDelta;
        _timer -= delta;
        if (_info.inputAction == Drag) ActDrag(delta);
        else
        {
            ActTouch();
            StandAt(PointOf(_focus[0]));
        }
    }

    // Begins the next phase at the moment when the last one was over, so that the rhythm holds.
    void Next(int state, float length, bool showsText)
    {
        _state = state;
        _timer += length;
        if (text != null) text.Object.IsOn = showsText;
    }

    void ActTouch()
    {
        if (_timer > 0) return;
        if (_info.inputAction == Press && _state == 1)
        {
            Next(2, _info.pressTime, true);
            onPress?.Invoke(_info.pressTime);
            return;
        }
        Next(1, _info.loopTime, true);
        onLoop?.Invoke(_info.loopTime);
    }

    void ActDrag(float delta)
    {
        if (_state == 2) _moveTimer += delta;
        if (_timer <= 0)
        {
            switch (_state)
            {
                case 0 or 4:
                    Next(1, _info.pressTime + _info.holdTime, true);
                    onDragPress?.Invoke(_info.pressTime, _info.holdTime);
                    break;
                case 1:
                    Next(2, _info.dragTime, false);
                    _moveTimer = 0;
                    onDragMove?.Invoke(_info.dragTime);
                    break;
                case 2:
                    Next(3, _info.pressTime, false);
                    onDragRelease?.Invoke(_info.pressTime);
                    break;
                case 3:
                    Next(4, _info.loopTime, false);
                    onLoop?.Invoke(_info.loopTime);
                    break;
            }
        }
        StandAt(_state switch
        {
            0 or 1 => PointOf(_focus[0]),
            2 => Vector2.Lerp(PointOf(_focus[0]), PointOf(_focus[1]), Math.Clamp(_moveTimer / MathF.Max(_info.dragTime, 1e-3f), 0, 1)),
            _ => PointOf(_focus[1]),
        });
    }

    Vector2 PointOf(TavoUIGuideFocus area)
    {
        area.UpdatePosition();
        return area.position + (dir + area.pointerOffset) * area.size;
    }

    void StandAt(Vector2 point) => Object.Position2 = point;
}
