using Lampwarden.Engine;

namespace Lampwarden.Game;

public static class PartInfoPopupWindow { public static PartInfoPanel Show(DataPart dataPart, UiRect element, float yOffset) => new(); }
