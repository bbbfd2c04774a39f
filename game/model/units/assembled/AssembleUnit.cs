using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A ship built from parts: a hull at the root and what is plugged into its slots. All its numbers are sums over them
/// (AssembleUnit.Numbers.cs); what previews and the editor show of it is in AssembleUnit.Preview.cs.
/// </summary>
public abstract partial class AssembleUnit : Unit
{
    public Part rootPart;
    public Slot rootSlot;

    /// <summary>All parts: the hull first, then in the order of the slots.</summary>
    public Part[] allParts = [];
    public ShieldGen shieldGen;
    public Armor armorLeft, armorRight, armorBack;
    public readonly PartSetCharList partSetCharList = new();

    /// <summary>Whether a part could not be made.</summary>
    public bool partError;
    public DataAssembleUnit dataAssembleUnit;
    public int curPowerUsed;

    public override int powerSupply { get; set; }
    public override Model model => rootPart == null ? null : rootPart.model;
    public int leftPower => powerSupply - curPowerUsed;
    public bool isError => rootPart == null;

    IEnumerable<Weapon> weapons => allParts.Select(part => part.partImp).OfType<Weapon>();

    /// <summary>A ship that fails on the way stays as far as it got.</summary>
    protected void _Init(DataAssembleUnit data, bool useAttackDistance2, UnitHideFlag unitHideFlag)
    {
        dataAssembleUnit = data;
        this.useAttackDistance2 = useAttackDistance2;
        partError = data.rootId == 0;
        if (partError)
        {
            TavoLog.Error("AssembleUnit._Init: root part Id is 0");
            return;
        }

        var step = 2;
        try
        {
            rootSlot = Object.GetOrAdd<Slot>();
            rootSlot.slotEnable = PartSub.MainFrame;
            JoinSide(unitHideFlag);
            step = 4;
            if (!BuildParts()) return;
            step = 8;
            ReadHull();
            step = 9;
            MeasureHull();
            Recalc();
            step = 10;
            Init();
            if (unitHideFlag == UnitHideFlag.Hide) model.ShowChildEffects(false);
        }
        catch (Exception error)
        {
            TavoLog.Error($"AssembleUnit._Init error :{step},ex={error}");
        }
    }

    bool BuildParts()
    {
        var root = Part.CreatePart(dataAssembleUnit.rootId, dataAssembleUnit.slots, null, this);
        if (root == null) return false;
        root.SetParent(Object, keepPlace: false);
        root.LocalPosition = Vector3.Zero;
        rootPart = root.Get<Part>();
        rootPart.slotPlug = rootSlot;
        rootSlot.partPlugin = rootPart;
        mainFrame = root.Get<MainFrame>();
        foreach (var picture in root.AllBelow<SpriteRenderer>(inactiveToo: true)) TakeLooks(picture, "Model/Part");
        return true;
    }

    void ReadHull()
    {
        var info = PartDefine.GetInfo(rootPart.Name);
        Object.Name = unitName = KzUtils.ReadAttrStr(info, "unitName", "");
        mainInfo.LoadInfo(info);
        shieldInfo.LoadInfo(info);
        engineInfo.LoadInfo(PartDefine.GetInfoEngine(rootPart.Name));
    }

    /// <summary>The parts keep the power costs that they had.</summary>
    public override void SetLevel(int level, int star, bool recalc)
    {
        foreach (var part in allParts)
        {
            part.levelBase = level;
            part.star = star;
        }
        if (recalc) Recalc();
    }

    public override void SetUseAttackDistance2(bool useAttackDistance2, bool recalc)
    {
        this.useAttackDistance2 = useAttackDistance2;
        if (!recalc) return;
        foreach (var weapon in weapons) weapon.ReloadAttackDistance(this);
        skillList.ReloadCastDistance(this);
    }

    protected override void Explode() => EffectManager.CreateEffect("Explode", unitSize.ToString(), Color.White, style, Object.Position);
}
