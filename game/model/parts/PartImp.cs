using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What a part does: hull, weapon, shield generator, armour, module.</summary>
public abstract class PartImp : Component;

/// <summary>Sent down a ship's parts when its numbers are due.</summary>
public interface ICalAttributeAtPart
{
    void MC_CalAttributeAtPart();
}

/// <summary>Like <see cref="ICalAttributeAtPart"/>, for the one object of a one-piece unit.</summary>
public interface ICalAttributeAtUnit
{
    void MC_CalAttributeAtUnit();
}

/// <summary>Asks the components of a part for the lines of its panel.</summary>
public interface IWriteInfoText
{
    void MC_WriteInfoText(PartShowContentCollector pi);
}
