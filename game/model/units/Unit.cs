using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A unit of a battle: who owns it, and its numbers.</summary>
[Order(-30)]
public abstract class Unit : Component
{
    public PlayerData player;
    public string unitName = "";
    public int level, star;
    public float genericLevel;
    public int curHp, hp, hpRps, defence;
    public float dodge;
    public readonly ResistanceList resistanceList = new();
    public readonly Engine engine = new();
    public readonly EngineMainInfo engineInfo = new();
    public readonly UnitMainInfo mainInfo = new();
    public readonly ShieldMainInfo shieldInfo = new();
    public MainFrame mainFrame;
    public DefenceType defenceType;
    public UnitType unitType;
    public UnitSize unitSize;
    public UnitClass unitClass;
    public UnitHideFlag unitHideFlag;

    /// <summary>This unit alone shoots by the long-range rule.</summary>
    public bool useAttackDistance2;

    /// <summary>What skills and panels want to know of the whole ship, by <see cref="UnitSummaryAttrType"/>.</summary>
    public readonly int[] summaryAttr = new int[(int)UnitSummaryAttrType._Count];

    /// <summary>None for one-piece units.</summary>
    public StatPoint statPoint;

    public int faction => player.faction;
    public int playerId => player.playerId;

    public abstract int powerSupply { get; set; }

    /// <summary>Computes all numbers anew.</summary>
    public abstract void Recalc();

    /// <summary>A faction may have painted the picture in its own colours.</summary>
    protected void TakeLooks(SpriteRenderer picture, string folder)
    {
        var looks = Common.factions[faction].DefaultPartLooks;
        if (looks == 0 || picture == null || picture.Sprite is not { } plain) return;
        var name = plain.Name[(plain.Name.LastIndexOf('/') + 1)..];
        picture.Sprite = TavoResourceManager.instance.LoadAsset<Sprite>(folder, $"Sprite/{name}_{looks}") ?? plain;
    }
}
