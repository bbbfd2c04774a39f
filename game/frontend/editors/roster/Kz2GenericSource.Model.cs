using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// The hidden model from which an item's numbers are read, and which screens borrow to show it.
public partial class Kz2GenericSource
{
    const int asRecorded = -1;

    /// <summary>Where the model waits while no screen shows it.</summary>
    public readonly SceneObject modelPos;

    /// <summary>True when the model could not be made. It is not tried again.</summary>
    public bool error { get; private set; }

    Unit _unit;

    /// <summary>The level 1 model of a ship that the player has yet to unlock.</summary>
    Unit _unitBasic;

    public bool isUnitCreated => _unit != null;

    /// <summary>Made when it is first asked for. A base skill has none.</summary>
    public Unit unit
    {
        get
        {
            if (isEmpty || type == GenericType.BaseSkill) return null;
            var isLocked = isGeneric && !isInFleet;
            if (isLocked)
            {
                if (_unitBasic == null && !error) _unitBasic = Park(UnitManager.CreateSimpleUnitNoReg(player, name, 1, 0, UnitHideFlag.Hide));
                return _unitBasic;
            }
            if (_unit != null || error) return _unit;
            _unit = Park(CreateUnit());
            if (!error && type != GenericType.Base) _unit.Object.Name += "." + player.playerId;
            return _unit;
        }
    }

    /// <summary>The models that exist now. Asking makes none.</summary>
    public IEnumerable<Unit> createdUnits => new[] { _unit, _unitBasic }.Where(model => model != null);

    /// <summary>The model, unless it could not be made whole. That shows only when it is made.</summary>
    public Unit intactUnit => unit == null || error ? null : unit;

    /// <summary>The one part of a one-piece unit, or the hull of a ship built from parts.</summary>
    public Part mainPart => intactUnit switch
    {
        SimpleUnit ship => ship.part,
        AssembleUnit ship => ship.rootPart,
        _ => null,
    };

    Unit CreateUnit() => type switch
    {
        GenericType.CustomUnit => UnitManager.CreateCustomUnitNoReg(player, id, UnitHideFlag.Hide),
        GenericType.PrefabUnit => design == null ? null : UnitManager.CreatePrefabUnitNoReg(player, name, asRecorded, asRecorded, UnitHideFlag.Hide),
        _ => UnitManager.CreateSimpleUnitNoReg(player, name, levelBase, starBase, UnitHideFlag.Hide),
    };

    Unit Park(Unit model)
    {
        error = model == null || model is AssembleUnit { isError: true };
        if (model == null) return null;
        model.Object.SetParent(modelPos);
        model.Object.LocalPosition = Vector3.Zero;
        return model;
    }

    /// <summary>Brings the model up to date with the records: levels may have been bought, drivers and talents changed.</summary>
    public void Recalc()
    {
        if (_unitBasic != null) _unitBasic.Recalc();
        if (_unit == null || error) return;
        if (_unit is SimpleUnit ship) ship.part.SetLevel(levelBase);
        _unit.Recalc();
    }

    public void Clear()
    {
        foreach (var model in createdUnits) model.Object.Destroy();
        _unit = _unitBasic = null;
    }
}
