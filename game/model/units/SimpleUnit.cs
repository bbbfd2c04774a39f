using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A unit in one piece: hull, weapon, armour and shield sit on the object of its model, all numbers stand in its definition.</summary>
public class SimpleUnit : Unit
{
    static readonly Color daylight = new(0.9f, 0.9f, 0.9f);

    public Part part;
    public Weapon weapon;
    public ShieldGen shieldGen;
    public Armor armor;

    /// <summary>The unit that has launched this one, if any; gifts by name are then those of its name.</summary>
    public Unit summoner;

    // It has no parts that could use any.
    public override int powerSupply { get => 0; set { } }

    public void Init(PlayerData player, string nameIn, int levelIn, int starIn, bool useAttackDistance2, UnitHideFlag unitHideFlag, Unit summoner = null)
    {
        unitClass = UnitClass.Simple;
        Object.Name = unitName = nameIn;
        this.useAttackDistance2 = useAttackDistance2;
        this.player = player;
        this.unitHideFlag = unitHideFlag;
        this.summoner = summoner;
        part = Object.GetOrAdd<Part>();
        mainFrame = Get<MainFrame>();
        if (SimpleUnitDefine.GetItem(nameIn) is not { } item)
        {
            Log.Error("SimpleUnit GetUnitDoc fail: " + nameIn);
            return;
        }
        mainInfo.LoadInfoWithDefault(item.nodeMainFrame);
        shieldInfo.LoadInfo(item.nodeMainFrame);
        engineInfo.LoadInfo(item.nodeMainFrameEngine);

        var kind = TavoXmlUtils.ReadAttrStr(item.nodeWeapon, "class", "");
        if (kind != "")
        {
            weapon = (Weapon)Object.GetOrAdd(Registry<Weapon>.Find(kind));
            weapon.LoadWeaponInfoSimpleUnit(nameIn, mainInfo.defenceType);
        }
        if (item.nodeArmor != null) armor = Object.GetOrAdd<Armor>();
        if (item.hasShield) shieldGen = Object.GetOrAdd<ShieldGen>();
        part.LoadSimpleUnit(nameIn, levelIn, starIn);
        TakeLooks();
        Recalc();
    }

    void TakeLooks()
    {
        foreach (var thing in Object.Children.Where(c => c.Tag == "UnitSub").Prepend(Object))
        {
            if (thing.Get<SpriteRenderer>() is not { } picture) continue;
            picture.Color = daylight with { A = picture.Color.A };
            TakeLooks(picture, "Model/SimpleUnit");
        }
    }

    public override void Recalc()
    {
        if (SimpleUnitDefine.GetItem(unitName) == null) return;
        shieldInfo.Clear();
        engineInfo.Clear();
        mainInfo.Clear();

        part.charList.ClearOthers();
        part.ApplyGlobalCharSimpleUnit(this, summoner);
        part.skillInfoList.LoadChar(part);
        part.LoadCommonChar();
        (level, star, genericLevel) = (part.level, part.star, part.genericLevel);

        Object.Tell<ICalAttributeAtUnit, int>(0, static (imp, _) => imp.MC_CalAttributeAtUnit());
        mainInfo.Apply(this);
        engineInfo.Apply(this);
        if (shieldInfo.shieldEnable) shieldInfo.Sum(this);
        curHp = hp;
    }
}

/// <summary>One of the three bases of a side.</summary>
public class SimpleUnitBase : SimpleUnit;

/// <summary>What stands on a base and guards it.</summary>
public class SimpleUnitTurret : SimpleUnit;
