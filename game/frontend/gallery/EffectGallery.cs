using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>For whoever works on effects: all of them, again and again, at the size of a battle. The arrow keys turn the pages.</summary>
public class EffectGallery : Component
{
    const int columns = 6;
    const float cellSize = 445, roundTime = 2;

    /// <summary>The last page: all that is not an effect of the tables. Its cells carry the glows of the qualities.</summary>
    public SceneObject marks, cells;

    readonly List<Effect> playing = [];
    SceneObject captions;
    int page;
    float sinceRound;

    bool IsMarksPage => page == 2;

    protected override void Start()
    {
        Common.InitConfigNow();
        Common.InitScene(GameState.WorldMap, "");
        QualityEffectManager.ResObjectLoad();
        Show(0);
    }

    protected override void Frame()
    {
        if (Input.WasPressed(Key.Right)) Show(page + 1);
        if (Input.WasPressed(Key.Left)) Show(page + 2);
        sinceRound += Clock.Delta;
        if (sinceRound > roundTime) Show(page);
    }

    void Show(int number)
    {
        page = number % 3;
        sinceRound = 0;
        foreach (var effect in playing) effect.Free();
        playing.Clear();
        if (captions != null) captions.Destroy();
        captions = new SceneObject("Captions");
        marks.IsOn = cells.IsOn = IsMarksPage;
        if (IsMarksPage) ShowMarks();
        else ShowEffects(Common.factions[page + 1]);
    }

    void ShowEffects(InfoFaction faction)
    {
        var types = DefineEffectStyle.Names.Where(type => !type.StartsWith("ScreenBlink")).Order().ToList();
        for (var i = 0; i < types.Count; i++)
        {
            var place = new Vector3((i % columns - 2.5f) * cellSize, 2400 - i / columns * cellSize, 0);
            Caption(types[i], place);
            var effect = EffectManager.CreateEffect(types[i], "", faction.mainColor, faction.Style, place);
            if (effect == null) continue;
            playing.Add(effect);
            effect.Play();
            if (effect is FlameEffectBase flame) flame.StartFlame();
            if (effect is TrailEffect) effect.Object.MoveTo(place.AsVector2() + new Vector2(0, 200), roundTime / 2).Ease(Ease.Linear);
        }
    }

    void ShowMarks()
    {
        for (var i = 0; i < cells.ChildCount; i++) QualityEffectManager.Get(cells.Child(i).Rect, i + 1, star: i);
        NumberDraw.instance.DrawNumberGreen(1234567890, new Vector3(-700, -900, 0));
        NumberDraw.instance.DrawNumberYellow(-45, new Vector3(0, -900, 0));
        NumberDraw.instance.DrawNumberRed(870, new Vector3(700, -900, 0), crit: true);
        if (marks.Find("Ships") != null) return;

        var ships = new SceneObject("Ships", marks);
        TargetSelectEffect.CreateSelectEffect(Ship(ships, -800)).Show();
        RTEffectRenderer.FindOrCreate(Ship(ships, 100), RTEffectType.Outterline).color = Common.factions[1].mainColor;
        RTEffectRenderer.FindOrCreate(Ship(ships, 800), RTEffectType.Glow).color = Common.factions[3].mainColor;
    }

    static Unit Ship(SceneObject parent, float x)
    {
        var owner = new PlayerData { faction = Common.playerFaction };
        var ship = UnitManager.CreateSimpleUnitNoReg(owner, "Human_Cruiser", 1, 1, UnitHideFlag.ShowButNoBattle);
        ship.Object.SetParent(parent);
        ship.ResetPosition(new Vector2(x, 0), 0);
        return ship;
    }

    void Caption(string text, Vector3 place)
    {
        var caption = new SceneObject(text, captions) { Position = place - new Vector3(0, 190, 0) }.Add<WorldText>();
        caption.Content = text;
        caption.Size = 36;
        caption.SortingLayer = SortingLayer.UIInGame;
    }
}
