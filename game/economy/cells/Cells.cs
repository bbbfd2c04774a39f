using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the cells of rewards, costs and privileges do alike. Their templates may leave out any picture or text.</summary>
static class Cells
{
    const float besideCell = 1.1f, tipDistance = 50;

    /// <summary>Names begin as they do within a sentence, and headings with a capital.</summary>
    public static string AsHeading(string name) => name == "" ? name : char.ToUpperInvariant(name[0]) + name[1..];

    public static void Write(Text text, string content)
    {
        if (text != null) text.Content = content;
    }

    public static void Write(Text text, string content, bool isColored, Color color)
    {
        Write(text, content);
        if (text != null && isColored) text.Color = color;
    }

    public static void Draw(Image image, Sprite sprite)
    {
        if (image != null) image.Sprite = sprite;
    }

    public static void DrawIcon(Image image, Sprite sprite, string name)
    {
        if (image != null && sprite == null) TavoLog.Error("reward image is null: " + name);
        Draw(image, sprite);
    }

    /// <summary>Colours an image. How much the image covers stays as the template has it.</summary>
    public static void Tint(Image image, Color color)
    {
        if (image != null) image.Color = color.WithAlpha(image.Alpha);
    }

    public static void Switch(SceneObject thing, bool isOn)
    {
        if (thing != null) thing.IsOn = isOn;
    }

    /// <summary>A new cell at the end of a row.</summary>
    public static T Add<T>(Template template, SceneObject row) where T : Component
    {
        var cell = template.Copy<T>(row);
        cell.Object.LocalScale = Vector2.One;
        cell.Object.IsOn = true;
        return cell;
    }

    /// <summary>Takes the cells out of a row. Other children of the row stay.</summary>
    public static void Clear<T>(SceneObject row, List<T> cells) where T : Component
    {
        cells.Clear();
        foreach (var cell in row.OfChildren<T>().Reverse().ToArray()) cell.Object.Destroy();
    }

    // ---- what a tap tells ----

    public static void Explain(Component cell, string text) => Explain(cell, text, Vector2.UnitY);

    /// <param name="side">From the cell's middle, in halves of its size.</param>
    public static void Explain(Component cell, string text, Vector2 side) =>
        TavoPopupFixWidthWindow.ShowMsg(text, TavoPopupWindowHelper.GetPopupScreenPoint(cell.Object.Rect, side, tipDistance));

    public static string WithBalance(string text, string balance) => $"{text}\n({balance})";

    public static void ShowPart(Component cell, DataPart part, PartInfoShowFlag flag = PartInfoShowFlag.None) =>
        PartInfoPopupWindow.Show(part, cell.Object.Rect, besideCell).Show(part, null, null, flag, "");
}
