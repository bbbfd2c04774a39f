using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>For developers: words that stand for a moment where a unit was, and fade.</summary>
public class TextDraw : Component
{
    /// <summary>The size of the letters in units of the screen, however much of the field the camera shows.</summary>
    const float fontSize = 32;

    readonly record struct TextInfo(WorldText label, float endTime, float duration);

    readonly List<TextInfo> m_List = [];

    public void Show(string str, float time, Vector3 pos, float r, float g, float b)
    {
        var label = new SceneObject("TextDraw") { Position = pos }.Add<WorldText>();
        label.Content = str;
        label.Size = fontSize;
        label.Color = new Color(r, g, b);
        label.SortingLayer = SortingLayer.UIInGame;
        if (Camera.Main != null) label.CharacterSize *= Camera.Main.Size * 2 / Screen.Height;
        m_List.Add(new TextInfo(label, Clock.Now + time, time));
        On = true;
    }

    protected override void Frame()
    {
        for (var i = m_List.Count - 1; i >= 0; i--)
        {
            var (label, endTime, duration) = m_List[i];
            if (Clock.Now < endTime) label.SetAlpha((endTime - Clock.Now) / duration);
            else
            {
                label.Object.Destroy();
                m_List.RemoveAt(i);
            }
        }
        if (m_List.Count == 0) On = false;
    }

    protected override void Disabled()
    {
        foreach (var info in m_List) info.label.Object.Destroy();
        m_List.Clear();
    }
}
