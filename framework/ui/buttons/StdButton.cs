using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A row of a list or a menu. It colours itself and tells of everything the pointer does; a press that ends elsewhere is
/// a click, too.
/// </summary>
public class StdButton : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, IDrag
{
    public enum ColorType { Standard, ListItem, PopupItem }
    public enum ColorState { Normal, Highlight, Pressed, Disable }

    static readonly Color[] standard = Colors(0x15414DFF, 0x003E7496, 0x197897AC, 0x00D4FFFF);
    static readonly Color[] row = Colors(0x006BFF96, 0x003E7496, 0x79760098, 0x3B4A4EFF);

    public ColorType colorType;
    [NotAuthored] public Color[] m_Color, m_TextColor, m_IconColor;

    public Action onClick, onEnter, onLeave;
    public Action<bool> onPress;
    public Action<Vector2> onDrag;

    Image m_Image, m_Icon;
    bool m_Interactable = true;

    public bool isEnter { get; private set; }
    public bool isPress { get; private set; }

    static Color[] Colors(params uint[] hex) => [.. hex.Select(h => TavoColor.HexToColor((int)h))];

    protected override void Created()
    {
        m_Color = [.. colorType == ColorType.Standard ? standard : row];
        m_TextColor = Colors(0x7DE7FFFF, 0x7DE7FFFF, 0x7DE7FFFF, 0x7DE7FFFF);
        m_IconColor = [Color.White, Color.White, Color.White, Color.White];
        m_Image = Get<Image>();
        if (Object.Find("Icon") is { IsOn: true } icon) m_Icon = icon.Get<Image>();
        interactable = true;
    }

    public bool interactable
    {
        get => m_Interactable;
        set
        {
            m_Interactable = value;
            Show(value ? ColorState.Normal : ColorState.Disable);
        }
    }

    void Show(ColorState state)
    {
        if (m_Image != null) m_Image.Color = m_Color[(int)state];
        if (m_Icon != null) m_Icon.Color = m_IconColor[(int)state];
    }

    public virtual void OnPointerDown(PointerEvent data)
    {
        if (!m_Interactable) return;
        isPress = true;
        Show(ColorState.Pressed);
        data.IsUsed = true;
        onPress?.Invoke(true);
    }

    public virtual void OnPointerUp(PointerEvent data)
    {
        if (m_Interactable)
        {
            Show(ColorState.Normal);
            var wasPressed = isPress;
            isPress = false;
            data.IsUsed = true;
            if (wasPressed) onClick?.Invoke();
        }
        onPress?.Invoke(false);
    }

    public virtual void OnPointerEnter(PointerEvent data)
    {
        if (!m_Interactable) return;
        Show(ColorState.Highlight);
        onEnter?.Invoke();
    }

    public virtual void OnPointerExit(PointerEvent data)
    {
        if (!m_Interactable) return;
        Show(ColorState.Normal);
        onLeave?.Invoke();
    }

    public virtual void OnDrag(PointerEvent data) => onDrag?.Invoke(data.Position);
}

/// <summary>A row that is mostly dragged. No screen uses it at present.</summary>
public class DraggbleButton : StdButton;
