using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The bars of a small or middling ship: hull and shield.</summary>
public class UnitHpBarSimpleAdv : UnitBars
{
    protected override Vector2 LayOut(Vector2 extents) => Centred(new(-145 - extents.X, extents.Y + 95));
}

/// <summary>
/// The bars of something that stands still: hull and shield, upright beside it, towards the middle of the field. Nothing uses it at
/// present.
/// </summary>
public class UnitHpBarVerticalAdv : UnitBars
{
    protected override Vector2 LayOut(Vector2 extents) => new(200, unit.Object.Position.Y < 0 ? 150 : -150);
    protected override void ShowShieldWork(bool works) => iconShield.On = works;
}

/// <summary>Bars of a large ship, which show its plates, too.</summary>
public abstract class ArmoredUnitBars : UnitBars
{
    public SpriteRenderer iconArmor;
    public SceneObject panelArmor;

    readonly List<(Gauge Gauge, Armor Armor)> plates = [];

    protected override float ShowTime => 0.25f;

    protected override Vector2 LayOut(Vector2 extents) => Centred(extents + new Vector2(175, 150));

    /// <summary>Calls <see cref="AddPlate"/> for each bar of armour.</summary>
    protected abstract void FindPlates(Unit u);

    public override void Init(Unit u)
    {
        plates.Clear();
        FindPlates(u);
        panelArmor.IsOn = plates.Count > 0;
        base.Init(u);
    }

    protected void AddPlate(SpriteRenderer bar, Armor armor)
    {
        bar.Object.IsOn = armor != null;
        if (armor != null) plates.Add((GaugeOf(bar), armor));
    }

    protected override float FollowValues()
    {
        var change = base.FollowValues();
        var isAnyWorking = false;
        foreach (var (gauge, armor) in plates)
        {
            change += Follow(gauge, armor.curArmorHp, armor.armorHp, armorColor);
            if (armor.IsWork()) isAnyWorking = true;
            else gauge.bar.SetHue(recoveryColor);
        }
        iconArmor.SetHue(isAnyWorking ? armorColor : disableColor);
        return change;
    }
}

/// <summary>The bars of a very large one-piece ship: hull, shield and its one plate.</summary>
public class UnitHpBarAdv : ArmoredUnitBars
{
    public SpriteRenderer barArmorSimple;

    protected override void FindPlates(Unit u) => AddPlate(barArmorSimple, u is SimpleUnit ship ? ship.armor : null);
}

/// <summary>The bars of a ship that is built of parts: hull, shield and the three plates.</summary>
public class UnitHpBarAdvCustom : ArmoredUnitBars
{
    public SpriteRenderer barArmorLeft, barArmorRight, barArmorBack;

    protected override float IdleTime => 3;

    protected override void FindPlates(Unit u)
    {
        var parts = u is AssembleUnit ship ? ship.allParts : [];
        Armor PlateAt(PartSub side) => parts.Where(part => part.partSub == side).Select(part => part.partImp as Armor).FirstOrDefault();
        AddPlate(barArmorLeft, PlateAt(PartSub.ArmorLeft));
        AddPlate(barArmorRight, PlateAt(PartSub.ArmorRight));
        AddPlate(barArmorBack, PlateAt(PartSub.ArmorBack));
    }
}

/// <summary>Bars as wide as their unit and above it, or upright on the left of a turret. The option does not take them away once shown.</summary>
public class UnitHpBar : UnitBars
{
    /// <summary>The player whose turret it is; -1 for a ship.</summary>
    int playerTurretPos = -1;

    protected override float DeathTime => 0.25f;
    protected override float Threshold => 0;
    protected override bool HidesWithOption => false;

    public void Init(Unit u, int playerTurretPos)
    {
        this.playerTurretPos = playerTurretPos;
        Init(u);
    }

    protected override Vector2 LayOut(Vector2 extents)
    {
        if (playerTurretPos < 0)
        {
            Stretch(MathF.Max(0.5f, 2 * extents.X / 100));
            panel.LocalPosition = new Vector3(7 - extents.X, 0, 0);
            return new Vector2(0, extents.Y + 75);
        }
        Stretch(1.5f);
        panel.LocalPosition = new Vector3(0, 68, 0);
        panel.LocalAngle = -90;
        foreach (var icon in new[] { iconHp, iconShield })
            if (icon != null) icon.Object.LocalAngle = 90;
        return new Vector2(-200, 0);
    }

    // The groove of a bar is its sibling, and is stretched with it.
    void Stretch(float factor)
    {
        foreach (var gauge in new[] { hullGauge, shieldGauge })
            if (gauge != null) gauge.bar.Object.Parent.LocalScale *= new Vector2(factor, 1);
    }

    protected override void ShowShieldWork(bool works)
    {
        base.ShowShieldWork(works);
        if (playerTurretPos >= 0) iconShield.On = works;
    }
}

/// <summary>The bar of a tower or a turret, which has a hull only.</summary>
public class UnitHpBarNoShield : UnitHpBar
{
    protected override float DeathTime => 0.5f;
}
