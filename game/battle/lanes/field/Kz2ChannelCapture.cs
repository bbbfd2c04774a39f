using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Who holds a lane, and the mark on the middle line that shows it. A side that presses into the other half unopposed takes
/// the lane after some seconds; the longer it keeps it, the harder its ships fight there.
/// </summary>
[Needs(typeof(SpriteRenderer))]
public class Kz2ChannelCapture : Component
{
    public enum Own { Player, Enemy, Neutral }

    const int secondsPerLevel = 15, highestLevel = 2;

    public int channel;
    public WorldText textProgress, textDesc;
    public Color colorPlayer, colorEnemy, colorNeutral;

    /// <summary>The lines along the lane; they keep the owner's colour after the mark has faded.</summary>
    public SpriteRenderer[] edges = [];

    [NotAuthored] public Own curOwn = Own.Neutral, newOwn = Own.Neutral;
    [NotAuthored] public int captureLevel;

    /// <summary>Seconds for which the owner has held it undisturbed.</summary>
    [NotAuthored] public float captureTime;

    /// <summary>
    /// How far the capture of the lane has come, from 0 to 1. There is only one: a side goes on from where the other one was stopped.
    /// </summary>
    [NotAuthored] public float captureProgress;
    [NotAuthored] public float captureRate;

    /// <summary>Whether the lane can be captured: true once the battle is built.</summary>
    [NotAuthored] public bool start;

    SpriteRenderer mark;
    float orignAlpha;
    bool show = true;
    int percentShown = -1;

    protected override void Created()
    {
        mark = Get<SpriteRenderer>();
        orignAlpha = mark.Color.A;
        mark.On = true;
        mark.Color = mark.Color.WithAlpha(0);
    }

    public void Capture(Own who, float captureRate)
    {
        newOwn = who;
        this.captureRate = captureRate;
    }

    public void CancelCapture(float captureRate) => Capture(curOwn, captureRate);

    public void Disable() => Object.IsOn = textProgress.Object.IsOn = textDesc.Object.IsOn = false;

    protected override void Frame()
    {
        if (KzBattle.isGameStop) return;
        if (curOwn != newOwn && start) Advance();
        else FallBack();

        var percent = (int)(captureProgress * 100);
        if (percent != percentShown) textProgress.Content = (percentShown = percent) + "%";
    }

    void Advance()
    {
        var rate = curOwn == Own.Neutral ? captureRate * 2 : captureRate;
        captureProgress = Maths.MoveTowards(captureProgress, 1, rate * Clock.Delta);
        if (captureProgress > 0.99999f) ChangeHands();
        else ShowProgress(fadeTime: 1);
    }

    void FallBack()
    {
        captureProgress = Maths.MoveTowards(captureProgress, 0, captureRate * Clock.Delta);
        if (captureProgress > 0)
        {
            ShowProgress(fadeTime: 2);
            return;
        }
        if (show) Rest();
        if (curOwn != Own.Neutral) Hold();
    }

    void ChangeHands()
    {
        var (oldColor, newColor) = (ColorOf(curOwn), ColorOf(newOwn));
        curOwn = newOwn;
        captureProgress = 0;
        captureTime = 0;
        captureLevel = 0;
        Announce(ownerKey);
        ShowDesc(ownerKey, newColor);
        foreach (var edge in edges) edge.ColorTo(newColor.WithAlpha(edge.Color.A), 0.5f);

        show = false;
        Fade(orignAlpha, 0, 2).Delay(0.5f);
        Tween.Color(oldColor, newColor, 0.5f, color => mark.Color = color.WithAlpha(mark.Color.A)).Tag(this);
    }

    void Hold()
    {
        captureTime += Clock.Delta;
        var level = Math.Min((int)(captureTime / secondsPerLevel), highestLevel);
        if (level <= captureLevel) return;
        captureLevel = level;
        Announce(ownerKey + "LevelUp");
        mark.Color = ColorOf(curOwn).WithAlpha(orignAlpha);
        ShowDesc("CaptureLevelUp", ColorOf(curOwn));
        Fade(orignAlpha, 0, 2);
    }

    // ---- what is seen ----

    string ownerKey => curOwn == Own.Player ? "OurCaptureChannel" : "EnemyCaptureChannel";
    Color ColorOf(Own owner) => owner switch { Own.Player => colorPlayer, Own.Enemy => colorEnemy, _ => colorNeutral };

    void Announce(string key) =>
        TavoMsgScrollManager.ShowMsg(TavoLocalization.FormatScene(key + channel, BuffKzBattleChannelCapture.GetPercentAdd(captureLevel)));

    void ShowProgress(float fadeTime)
    {
        textProgress.Object.IsOn = true;
        textDesc.Object.IsOn = false;
        if (show) return;
        show = true;
        Fade(0, orignAlpha, fadeTime);
    }

    void ShowDesc(string key, Color color)
    {
        textProgress.Object.IsOn = false;
        textDesc.Object.IsOn = true;
        textDesc.Content = TavoLocalization.GetScene(key);
        textDesc.Color = color.WithAlpha(orignAlpha * 2);
    }

    void Rest()
    {
        show = false;
        Tween.Kill(this);
        mark.Color = mark.Color.WithAlpha(0);
        textProgress.Object.IsOn = textDesc.Object.IsOn = false;
        if (curOwn != Own.Neutral) return;
        ShowDesc("NeutralCaptureChannel", colorNeutral);
        textDesc.Color = colorNeutral;
    }

    Tween Fade(float from, float to, float time)
    {
        Tween.Kill(this);
        return Tween.Number(from, to, time, alpha =>
        {
            mark.Color = mark.Color.WithAlpha(alpha);
            textDesc.Color = textDesc.Color.WithAlpha(alpha * 2);
        }).Ease(from > to ? Ease.Linear : Ease.OutExpo).Tag(this);
    }
}
