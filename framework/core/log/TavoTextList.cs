using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Lines on the screen that vanish after a while, the oldest first.</summary>
public class TavoTextList : Component
{
    public class Line
    {
        public string text;
        public float timer;
        public bool colorful;
        public Color color;
    }

    public float duration = 3;
    public int maxLine = 10;
    readonly LinkedList<Line> lines = [];

    public void Add(string text) => lines.AddLast(new Line { text = text, timer = duration });
    public void Add(string text, Color color) => lines.AddLast(new Line { text = text, timer = duration, colorful = true, color = color });

    protected override void Frame()
    {
        for (LinkedListNode<Line> node = lines.First, next; node != null; node = next)
        {
            next = node.Next;
            if ((node.Value.timer -= Clock.Delta) < 0) lines.Remove(node);
        }
        while (lines.Count > maxLine) lines.RemoveFirst();
    }

    /// <summary>All lines with their colours. Being read ages them too: a list that is shown goes twice as fast.</summary>
    public string ToRichText()
    {
        if (lines.Count == 0) return "";
        var text = new StringBuilder();
        foreach (var line in lines)
        {
            line.timer -= Clock.Delta;
            if (line.colorful) text.Append($"<color=#{line.color}>{line.text}</color>\n");
            else text.Append(line.text).Append(Environment.NewLine);
        }
        return text.ToString();
    }

    public Color HexToColor(int hex) => TavoColor.HexToColor(hex);
    public Color HexStrToColor(string hex) => TavoColor.HexStrToColor(hex);
    public string ColorToHexStr(Color color) => TavoColor.ColorToHexStr(color);
}

/// <summary>Shows what is logged, for whoever tests on a machine without a console.</summary>
[Needs(typeof(TavoTextList), typeof(Text))]
public class TavoLogUIText : Component
{
    internal static readonly Color red = new(1, 0, 0), yellow = new(1, 0.9216f, 0.0157f);

    /// <summary>Also shows plain notes, not only warnings and errors.</summary>
    public bool showLog;

    protected override void Enabled() => Log.Entry += Hear;
    protected override void Disabled() => Log.Entry -= Hear;
    protected override void Frame() => Get<Text>().Content = Get<TavoTextList>().ToRichText();

    public void LogMsg(string msg) => LogMsg(msg, red);
    public void LogMsg(string msg, Color color) => Get<TavoTextList>().Add(msg, color);

    void Hear(string message, string stack, LogType type)
    {
        if (type is LogType.Error or LogType.Exception) LogMsg(message);
        else if (type == LogType.Warning) LogMsg(message, yellow);
        else if (type == LogType.Log && showLog) LogMsg(message, Color.White);
    }
}
