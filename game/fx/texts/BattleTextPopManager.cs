using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The numbers and words that leap from a battle. Each kind has a colour for either side: a "slot" is a kind plus
/// twenty for the second player. The player chooses to see none, only those that matter, or all.
/// </summary>
[Order(-200)]
public class BattleTextPopManager : Component
{
    public const int DAMAGE = 0, DAMAGE_ON_SHIELD = 1, DAMAGE_ON_ARMOR = 2, DAMAGE_SPECIAL1 = 3, DAMAGE_SPECIAL2 = 4, DAMAGE_SPECIAL3 = 5;
    public const int ADD_HP = 6, ADD_SHIELD = 7, ADD_ARMOR = 8, ADD_MAGIC = 9, ADD_SPECIAL1 = 10, ADD_SPECIAL2 = 11, ADD_SPECIAL3 = 12;
    public const int STATE_GOOD = 13, STATE_BAD = 14, STATE_SPECIAL1 = 15, STATE_SPECIAL2 = 16, STATE_SPECIAL3 = 17, OTHER1 = 18, OTHER2 = 19;
    public const int PLAYER_COLOR_SIZE = 20, PLAYER_COUNT_COUNT = 2;

    // Slots after those of the players.
    public const int COMMOM_OTHER = 0, COMMON_NO_SPECIFIED = 1, COMMON_COLOR_SIZE = 20;
    const int freeTextSlot = PLAYER_COLOR_SIZE * PLAYER_COUNT_COUNT + COMMON_NO_SPECIFIED;
    internal const int slotCount = freeTextSlot + 1;

    const int showNone = 0, showLimited = 1;

    static readonly Color[] colorType = Colors(
        "FF0000 FF7C7C FF7C7C C1AFFF 02DDF8 FF0000 3CA1FF 89AEFF 3CA1FF 3CA1FF 3CA1FF 3CA1FF 3CA1FF 00FFFF FF0000 00FFFF 00FFFF 00FFFF 00FFFF 00FFFF",
        "00FFFF A8FAFD A8FAFD F6DF32 F802AF 00FFFF 00FF00 90FF90 90FF90 90FF90 90FF90 90FF90 90FF90 FF0000 00FFFF FF0000 FF0000 FF0000 FF0000 FF0000",
        "FFEB04 FFFFFF");

    /// <summary>How many of each kind are made in advance, for either side.</summary>
    static readonly int[] precraeteCount = [20, 20, 20, 0, 0, 0, 10, 10, 10, 0, 0, 0, 0, 20, 20, 0, 0, 0, 0, 0];

    // Numbers as texts, kept because the same few hundred come again and again.
    static readonly Dictionary<int, string> plainTexts = [], thousandsTexts = [], gainTexts = [];

    static BattleTextPopManager _manager;

    readonly Queue<BattleTextPop>[] _recycle = [.. Enumerable.Range(0, slotCount).Select(_ => new Queue<BattleTextPop>())];
    readonly List<BattleTextPop> shown = [];
    readonly PopTextGrid popGrid = new();
    Template _numberType;

    public static int mode { get; private set; }
    internal static bool IsLimited => mode == showLimited;
    internal static List<BattleTextPop> Shown => _manager.shown;

    static bool IsInBattle => _manager != null && Common.isInBattle;

    public static void Init()
    {
        if (_manager == null)
        {
            _manager = new SceneObject("BattleTextPopManager").Add<BattleTextPopManager>();
            Scene.Keep(_manager.Object);
            _manager._numberType = TavoResourceLoad.LoadAsset<Template>("Prefab/BattleMisc/Number");
            _manager.Run(_manager.MakeInAdvance());
        }
        UpdateMode();
    }

    public static void UpdateMode() => mode = KzOption.battleShowPopMode;

    // ---- drawing: playerId owns the unit that the text is about; referenceSize is that unit's radius ----

    public static void DrawDamageUnit(int number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawNumber(Slot(DAMAGE, playerId), number, p, crit, referenceSize);

    public static void DrawDamageShield(int number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawNumber(Slot(DAMAGE_ON_SHIELD, playerId), number, p, crit, referenceSize);

    public static void DrawDamageArmor(int number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawNumber(Slot(DAMAGE_ON_ARMOR, playerId), number, p, crit, referenceSize);

    public static void DrawAddHp(int number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawText(Slot(ADD_HP, playerId), Written(gainTexts, number, "+{0}"), p, crit, referenceSize);

    public static void DrawAddShield(int number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawText(Slot(ADD_SHIELD, playerId), Written(gainTexts, number, "+{0}"), p, crit, referenceSize);

    public static void DrawAddArmor(int number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawText(Slot(ADD_ARMOR, playerId), Written(gainTexts, number, "+{0}"), p, crit, referenceSize);

    // News in words, good or bad, and texts whose kind the caller chooses. None of them is ever shown as critical.
    public static void DrawGoodState(string number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawText(Slot(STATE_GOOD, playerId), number, p, false, referenceSize);

    public static void DrawBadState(string number, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawText(Slot(STATE_BAD, playerId), number, p, false, referenceSize);

    public static void Draw(string text, int colorIndex, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawText(Slot(colorIndex, playerId), text, p, false, referenceSize);

    public static void Draw(int text, int colorIndex, int playerId, Vector3 p, bool crit, float referenceSize = -1) =>
        DrawNumber(Slot(colorIndex, playerId), text, p, false, referenceSize);

    /// <summary>A text that is shown whatever the player has chosen.</summary>
    public static void Draw(string text, Color color, Vector3 p, bool crit, float referenceSize = -1)
    {
        if (IsInBattle) _manager.Take(freeTextSlot).Show(p, crit, text, color, PopTextGridUse.invaild, referenceSize);
    }

    public static void DrawPunch(string text, Color color, Vector3 p, float referenceSize = -1)
    {
        if (IsInBattle) _manager.Take(freeTextSlot).ShowPunch(p, text, color, PopTextGridUse.invaild, referenceSize);
    }

    static void DrawNumber(int slot, int number, Vector3 p, bool crit, float referenceSize)
    {
        if (CellFor(slot, p) is >= 0 and var cell && _manager.popGrid.AdmitNumber(cell, slot, number, IsLimited) is { isValid: true } use)
            _manager.Take(slot).Show(p, crit, GetNumberString(number), use, referenceSize);
    }

    static void DrawText(int slot, string text, Vector3 p, bool crit, float referenceSize)
    {
        if (CellFor(slot, p) is >= 0 and var cell && _manager.popGrid.AdmitText(cell, slot, IsLimited) is { isValid: true } use)
            _manager.Take(slot).Show(p, crit, text, use, referenceSize);
    }

    /// <summary>The cell in which a text is counted; -1 when it is not to be shown.</summary>
    static int CellFor(int slot, Vector3 p)
    {
        if (!IsInBattle || mode == showNone) return -1;
        var cell = PopTextGrid.CellOf(p);
        if (cell < 0)
            TavoLog.Warning($"BattleTextPopManager,PopTextGridUse.Get return a invalid value: pos=({p.X:F1}, {p.Y:F1}, {p.Z:F1}),typeIndex={slot}");
        return cell;
    }

    static int Slot(int kind, int playerId) => kind + PLAYER_COLOR_SIZE * (playerId & 1);
    public static int GetColorIndex(int indexInFaction, int faction) => Slot(indexInFaction, faction + 1);

    public static string GetNumberString(int number) => number switch
    {
        <= 10_000 => Written(plainTexts, number, "{0}"),
        <= 10_000_000 => Written(thousandsTexts, number / 1000, "{0}K"),
        _ => $"{number / 1_000_000}M",
    };

    static string Written(Dictionary<int, string> known, int number, string form)
    {
        if (!known.TryGetValue(number, out var text)) known[number] = text = string.Format(form, number);
        return text;
    }

    static Color[] Colors(params string[] rows) => [.. rows.SelectMany(row => row.Split(' ')).Select(hex => TavoColor.HexStrToColor(hex + "FF"))];

    // ---- the pool ----

    public static void Free(BattleTextPop text)
    {
        if (text.gridUse.isValid) _manager.popGrid.Release(text.gridUse);
        text.gridUse = PopTextGridUse.invaild;
        text.shown = text.Object.IsOn = false;
        _manager.shown.Remove(text);
        _manager._recycle[text.typeIndex].Enqueue(text);
    }

    public static void FreeAll()
    {
        if (_manager == null) return;
        foreach (var pop in _manager.Object.AllBelow<BattleTextPop>()) pop.MC_Free();
    }

    BattleTextPop Take(int slot)
    {
        if (!_recycle[slot].TryDequeue(out var pop)) pop = Make(slot);
        pop.Object.IsOn = true;
        shown.Add(pop);
        return pop;
    }

    BattleTextPop Make(int slot)
    {
        var pop = _numberType.Copy<BattleTextPop>(Object);
        pop.typeIndex = slot;
        pop.textMesh.Color = colorType[slot].Whiter(pop.whiteLerp);
        return pop;
    }

    // Fills the pools, one kind of text a frame, so that no frame is long.
    IEnumerator MakeInAdvance()
    {
        for (var kind = 0; kind < PLAYER_COLOR_SIZE; kind++)
        {
            for (var i = 0; i < precraeteCount[kind] * PLAYER_COUNT_COUNT; i++) Free(Make(Slot(kind, i)));
            yield return null;
        }
    }
}
