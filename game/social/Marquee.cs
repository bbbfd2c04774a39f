using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A strip through which lines run from right to left, each three times, one after another.</summary>
public class UIHorseRaceLampPanel : Component
{
    const int loopCount = 3;
    const float speed = 200, runOut = 50, pause = 0.5f;

    public SceneObject background;
    public Text textMsg;

    readonly Queue<string> _msgQueue = new();
    Routine coScrolling;

    /// <summary>While the panel sleeps, during a battle say, the line waits.</summary>
    public void AddMessage(string msg)
    {
        _msgQueue.Enqueue(msg);
        if (Object.IsActive) Begin();
    }

    protected override void Enabled()
    {
        background.IsOn = false;
        Begin();
    }

    protected override void Disabled()
    {
        StopAll();
        coScrolling = null;
        Tween.Kill(this);
    }

    void Begin()
    {
        if (_msgQueue.Count > 0 && coScrolling is null or { HasEnded: true }) coScrolling = Run(Scroll());
    }

    IEnumerator Scroll()
    {
        background.IsOn = true;
        while (_msgQueue.TryDequeue(out var line))
        {
            textMsg.Content = line;
            textMsg.Rect.Width = textMsg.PreferredWidth;    // what lies wholly outside the window is not drawn
            var text = textMsg.Object;
            var beginX = Object.Rect.Max.X;
            var distance = Object.Rect.Width + textMsg.PreferredWidth + runOut;
            for (var pass = 0; pass < loopCount; pass++)
            {
                text.LocalPosition = text.LocalPosition with { X = beginX };
                text.MoveLocalX(beginX - distance, distance / speed).Ease(Ease.Linear).OnRealTime().Tag(this);
                yield return Wait.RealSeconds(distance / speed + pause);
            }
            yield return null;
        }
        background.IsOn = false;
    }
}

/// <summary>Feeds the strip with what the server says to everybody.</summary>
public class UIHorseRaceLampView : TavoView
{
    public UIHorseRaceLampPanel msgHorseRaceLampPanel;

    protected override void Created() => RegisterMessage(new[] { CommonNetEventReceiver.MessageName_SystemBroadcast });

    public override void OnMessage(ITavoMessage message) => msgHorseRaceLampPanel.AddMessage(((Message_SystemBroadcast)message.body).message);
}
