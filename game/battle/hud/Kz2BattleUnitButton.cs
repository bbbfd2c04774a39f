using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A slot of the roster. Each tap adds a ship, and so does holding; a drag takes them all into a lane.</summary>
public class Kz2BattleUnitButton : LaunchButton, IPointerUp
{
    public enum State { SelectCount, Drag, None }

    // In real time: a faster battle must not make the hand slower.
    const float holdDelay = 0.2f, holdRepeat = 0.1f, forgetTime = 0.5f;
    const float countMargin = 110;

    public Text textPoint, textBuildCount, textLimitCounter;
    public Color colorBuildPoint, colorSkillPoint;

    /// <summary>Shows which points the ship costs.</summary>
    public Image imageCurrency;
    public Sprite spriteBuildPoint, spriteSkillPoint;

    public string unitName { get; private set; } = "";
    public int unitIdx { get; private set; }
    public bool isSkillUnit { get; private set; }
    public int _buildCount { get; private set; }
    public State _state { get; private set; } = State.None;

    WorldText textBuildCountOnUnit;
    bool isHeld;

    /// <summary>Seconds until the next ship is added while it is held, else until the choice is forgotten.</summary>
    float timer;
    int livingShown = -1;

    public void Init(Kz2PlayerBuilding building, int idx, int faction)
    {
        this.building = building;
        unitIdx = idx;
        unitName = building.unitInfos[idx]?.name ?? "";
        imageIcon.Sprite = IconOf("GUI/UnitIcon", unitName);
        textPoint.Content = textBuildCount.Content = textLimitCounter.Content = "";

        disable |= unitName == "" || !building.Allows(idx);
        panelDisable.IsOn = disable;
        imageCurrency.On = !disable;
        if (unitName == "") return;

        isSkillUnit = building.IsSkillUnit(idx);
        imageCurrency.Sprite = isSkillUnit ? spriteSkillPoint : spriteBuildPoint;
        textPoint.Color = isSkillUnit ? colorSkillPoint : colorBuildPoint;
        if (!disable) textPoint.Content = building.PriceOf(idx).ToString();
        MakePreview();
    }

    void MakePreview()
    {
        var ship = UnitManager.CreateSimpleUnitNoReg(KzBattle.player0, unitName, 1, 0, UnitHideFlag.Hide);
        preview = ship.Object;
        preview.Layer = Layers.Default;
        ship.mainFrame.On = false;
        if (ship.shield != null) ship.shield.Object.IsOn = false;

        textBuildCountOnUnit = HiddenCopyOf("UnitBuildCount").Get<WorldText>();
        textBuildCountOnUnit.Object.SetParent(preview, keepPlace: false);
        textBuildCountOnUnit.Object.LocalPosition = new Vector3(ship.bound.Max + new Vector2(countMargin), 0);
        textBuildCountOnUnit.Object.IsOn = true;

        foreach (var renderer in preview.AllBelow<Renderer>(inactiveToo: true)) renderer.SortingLayer = SortingLayer.UIInGame;
        preview.IsOn = false;
    }

    /// <summary>Limits on living ships hold only for those that cost skill points.</summary>
    public bool CanBuild(int count)
    {
        if (disable || building.StockFor(unitIdx) < count * building.PriceOf(unitIdx)) return false;
        var limit = building.unitLimitCount[unitIdx];
        return !isSkillUnit || limit <= 0 || building.unitLimitCounter[unitIdx] + count <= limit;
    }

    protected override string refusal => CanBuild(1) ? null
        : building.StockFor(unitIdx) >= building.PriceOf(unitIdx) ? "TooManyShips"
        : isSkillUnit ? "NoSkillPoints" : "NoBuildPoints";

    // ---- choosing how many ----

    public override void OnPointerDown(PointerEvent data)
    {
        if (_state == State.Drag) return;
        base.OnPointerDown(data);
        LaunchHud.current.ClearState(this);
        isHeld = true;
        timer = holdDelay + holdRepeat;
        AddOne();
    }

    public void OnPointerUp(PointerEvent data)
    {
        isHeld = false;
        timer = forgetTime;
    }

    void AddOne()
    {
        if (!CanBuild(_buildCount + 1)) return;
        _state = State.SelectCount;
        textBuildCount.Content = (++_buildCount).ToString();
        KzAudioPlayer.PlayOneShot(KzAudio.UIUnitAdd);
    }

    public void ClearState()
    {
        CancelDrag();
        PutDown();
    }

    // ---- launching ----

    protected override bool TakeUp()
    {
        if (_buildCount < 1) return false;
        _state = State.Drag;
        textBuildCount.Content = "";
        textBuildCountOnUnit.Content = "x" + _buildCount;
        return true;
    }

    protected override void Drop(int lane, Vector2 point) => building.CreateUnit(unitIdx, lane, _buildCount, point.X);

    protected override void PutDown()
    {
        _buildCount = 0;
        _state = State.None;
        textBuildCount.Content = "";
    }

    protected override void Frame()
    {
        if (building == null) return;
        if (_state == State.SelectCount && (timer -= Clock.RealDelta) < 0)
        {
            timer = holdRepeat;
            if (isHeld) AddOne();
            else PutDown();
        }

        var isAffordable = CanBuild(1);
        Show(_state != State.None ? Look.Lit : isAffordable ? Look.Ready : Look.Unready);
        textPoint.Alpha = imageIcon.Alpha;
        if (isSkillUnit) NoteReady(isAffordable);

        var living = building.unitLimitCounter[unitIdx];
        var limit = building.unitLimitCount[unitIdx];
        if (limit == 0 || living == livingShown || !style.ShowsLimits) return;
        livingShown = living;
        textLimitCounter.Content = $"{living}/{limit}";
    }
}
