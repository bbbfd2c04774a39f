using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A ship, turret or base: who owns it, where it is, and its numbers. What it can be told is in Unit.Orders.cs,
/// what a hit does to it in Unit.Damage.cs, its way from birth to the pool in Unit.Life.cs.
/// </summary>
[Order(-30)]
public abstract partial class Unit : Component
{
    public const int FLUX_PERSISTENCE_TYPE_ENGINE = 0, FLUX_PERSISTENCE_TYPE_COUNT = 1;

    // ---- who it is ----

    public PlayerData player;

    /// <summary>The unit's number, given by the registry; it stays the same through all lives from the pool.</summary>
    public int id;
    public string unitName = "";
    public int level, star;
    public float genericLevel;
    public Style style;
    public DefenceType defenceType;
    public UnitType unitType;
    public UnitSize unitSize;
    public UnitClass unitClass;
    public UnitHideFlag unitHideFlag;

    public int faction => player.faction;
    public int playerId => player.playerId;
    public bool isBase => isHuge;
    public bool isHuge => unitSize == UnitSize.Huge;
    public bool isVeryLarge => unitSize > UnitSize.Large;
    public bool isSpecial => unitType is UnitType.Building or UnitType.Base;
    public bool isAssemblyUnit => unitClass is UnitClass.Custom or UnitClass.Prefab;
    public bool IsTypeUnit(UnitType type) => (type & unitType) != 0;

    // ---- its numbers ----

    public int curHp, hp, hpRps, defence;
    public float dodge;
    public int defenceBuffAdd, hpRpsBuffAdd;
    public float dodgeBuffAdd;
    public readonly ResistanceList resistanceList = new();
    public readonly Engine engine = new();
    public readonly EngineMainInfo engineInfo = new();
    public readonly UnitMainInfo mainInfo = new();
    public readonly ShieldMainInfo shieldInfo = new();

    /// <summary>Whether the long-range rule is wanted. It is only read while distances are computed, and is off again afterwards.</summary>
    public bool useAttackDistance2;

    /// <summary>What skills and panels want to know of the whole ship, by <see cref="UnitSummaryAttrType"/>.</summary>
    public readonly int[] summaryAttr = new int[(int)UnitSummaryAttrType._Count];

    /// <summary>The ship's stat points; none for one-piece units.</summary>
    public StatPoint statPoint;
    public StatPointGrowth statPointGrowth;

    public int defenceBuffed => defence + defenceBuffAdd;
    public int hpRpsBuffed => hpRps + hpRpsBuffAdd;
    public float dodgeBuffed => MathF.Min(dodge + dodgeBuffAdd, AttackCalc.dodgeMaxLimit);

    public abstract int powerSupply { get; set; }
    public abstract int score { get; }

    /// <summary>Computes all numbers anew.</summary>
    public abstract void Recalc();
    public abstract void SetLevel(int level, int star, bool recalc);
    public abstract void SetUseAttackDistance2(bool useAttackDistance2, bool recalc);

    // Scripts may ask whether the unit can build up flux; none can.
    public virtual bool Fluxable() => false;
    public virtual bool IsOverload() => false;
    public virtual void FluxAddCoolabe(float flux) { }
    public virtual void FluxSetPersistence(int fluxId, float flux) { }

    // ---- what it carries ----

    public readonly SkillList skillList = new();
    public readonly BuffList buffList = new();
    public MainFrame mainFrame;
    public Shield shield;

    /// <summary>The armour plates: left, right and back for a ship of parts, with gaps; one or none for a one-piece unit.</summary>
    public Armor[] armors = [];

    /// <summary>How the unit looks; none for placeholders.</summary>
    public abstract Model model { get; }
    public SceneObject tempEffectNode => model == null ? null : model.effectTempNode;

    // ---- where it is ----

    /// <summary>Its lane, -1 for none.</summary>
    public int channel = -1;

    // Where the unit is and where it points. Taken from its object once a frame, since everybody who searches and aims reads them.
    public Vector2 position, up = Vector2.UnitY;
    public float rotateZ;

    /// <summary>The area of the hull when it looks up, seen from the unit's position.</summary>
    public Area bound;
    public float boundRadius, boundRadius2;
    public Vector2 boundCenter2;

    /// <summary>For scripts to set.</summary>
    public bool outOfBattleField;

    public Vector2 front => position + up * boundRadius * 1.25f;
    public float faceAngle => rotateZ;
    public Vector2 faceDir => up;
    public bool inMoving => mainFrame != null && mainFrame.inMoving;
    public Vector2 velocity => mainFrame == null ? default : mainFrame.velocity;
    public float speed => mainFrame == null ? 0 : mainFrame.speed;

    public virtual void ResetPosition(Vector2 position, float faceAngle)
    {
        this.position = position;
        rotateZ = faceAngle;
        up = Maths.Direction(faceAngle);
        if (mainFrame != null) mainFrame.Reset(position, faceAngle);
        else (Object.Position2, Object.Angle) = (position, faceAngle);
    }

    void NotePlace()
    {
        position = Object.Position2;
        up = Object.Up;
        rotateZ = Maths.AngleOf(up);
    }

    // ---- looks ----

    public virtual void StartSmoke() { }
    public virtual void StopSmoke() { }
    public virtual void StartHullDamage() { }
    public virtual void StopHullDamage() { }

    public void ShowText(string text) => Object.GetOrAdd<TextDraw>().Show(text, 0.8f, Object.Position, 0, 1, 0);

    // ---- for the kinds, while they are built ----

    /// <summary>Takes the layer and the style of its owner.</summary>
    protected void JoinSide(UnitHideFlag hideFlag)
    {
        unitHideFlag = hideFlag;
        style = Common.factions[faction].Style;
        Object.Layer = hideFlag switch
        {
            UnitHideFlag.Hide => Layers.Hidden,
            UnitHideFlag.ShowButNoBattle => Layers.Default,
            _ => LayerManager.GetLayer(this).unitLayer,
        };
    }

    protected void MeasureHull()
    {
        mainFrame.CalcBound(out bound, out boundRadius, out boundCenter2, out boundRadius2);
        shieldInfo.AdjustInfoFromMainFrameModel(this);
    }

    /// <summary>A faction may have painted the picture in its own colours.</summary>
    protected void TakeLooks(SpriteRenderer picture, string folder) => TakeLooks(picture, folder, faction);

    public static void TakeLooks(SpriteRenderer picture, string folder, int faction)
    {
        var looks = Common.factions[faction].DefaultPartLooks;
        if (looks == 0 || picture == null || picture.Sprite is not { } plain) return;
        var name = plain.Name[(plain.Name.LastIndexOf('/') + 1)..];
        picture.Sprite = TavoResourceManager.instance.LoadAsset<Sprite>(folder, $"Sprite/{name}_{looks}") ?? plain;
    }

    protected ref int Summary(UnitSummaryAttrType type) => ref summaryAttr[(int)type];

    /// <summary>Begins the summary anew with what every kind has.</summary>
    protected void SummarizeHull()
    {
        Array.Clear(summaryAttr);
        Summary(UnitSummaryAttrType.Hp) = hp;
        Summary(UnitSummaryAttrType.Defence) = defence;
        Summary(UnitSummaryAttrType.MoveSpeed) = engine.moveSpeed;
        Summary(UnitSummaryAttrType.PowerSupply) = powerSupply;
        if (shield == null) return;
        Summary(UnitSummaryAttrType.ShieldHp) = shield.hp;
        Summary(UnitSummaryAttrType.ShieldRps) = shield.rps;
        Summary(UnitSummaryAttrType.ShieldDefence) = shield.rps;    // skills that grow with it are tuned to the recharge
    }

    /// <summary>Shows or hides the body of a preview, with its lights and flames.</summary>
    protected void ShowBody(bool isShown)
    {
        PutOnLayer(mainFrame.Object, isShown);
        if (model != null) model.ShowChildEffects(isShown);
        if (isShown) mainFrame.ShowFlames();
        else mainFrame.flameCtrl.EditMode_Hide();
    }

    protected static void PutOnLayer(SceneObject thing, bool isShown)
    {
        thing.Layer = isShown ? Layers.Default : Layers.Hidden;
        for (var i = 0; i < thing.ChildCount; i++) thing.Child(i).Layer = thing.Layer;
    }
}
