using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A ship that opens its book when it is tapped, but not when it is held or dragged.</summary>
public class Kz2FleetDescShow : Component, IPointerDown, IPointerUp
{
    public string unitName = "";
    public GenericType genericType;

    Press press;

    public void SetSource(Kz2GenericSource source) => (genericType, unitName) = (source.type, source.genericName);

    public static void OpenBook(GenericType type, string name) =>
        BookMainPanel.ShowWindow(TavoLocalization.Core, type == GenericType.CustomUnit ? "MainFrameDesc" : "UnitDesc", name);

    public void OnPointerDown(PointerEvent data) => press.Begin();

    public void OnPointerUp(PointerEvent data)
    {
        if (!press.IsTap(data)) return;
        Feedback.Play(KzAudio.UIButtonClickHouse);
        if (unitName != null) OpenBook(genericType, unitName);
    }
}
