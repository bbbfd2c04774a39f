namespace Lampwarden.Game;

/// <summary>
/// What a part gets from outside. A ship runs these over all its parts in a fixed order, each pass over every part before
/// the next one begins: all its numbers depend on it (see AssembleUnit).
/// </summary>
public partial class Part
{
    public void CalcPartSetChar(PartSetCharList partSetCharList)
    {
        if (!string.IsNullOrEmpty(partSetName)) partSetCharList.Add(partSetName, dataPart.name, quality, dataPart.star);
    }

    public void ApplyPartSetChar(PartSetCharList partSetCharList)
    {
        if (!string.IsNullOrEmpty(partSetName) && partSetCharList.Get(partSetName) is { } own) own.LoadSelf(this, charList);
        foreach (var set in partSetCharList.list) set.LoadGlobal(this, charList);
    }

    /// <summary>What the player's talents give to all ships.</summary>
    public void ApplyGlobalChar()
    {
        if (unit.player.globalChars == null) return;
        foreach (var c in unit.player.globalChars.commonChars)
            if (CharAppliable.ApplyCheck(this, c.type, c.target)) charList.ApplyFromOther(c);
    }

    /// <summary>
    /// Gives a one-piece unit what talents and drivers give to all ships, to its class and to its name. A summoned unit goes by its
    /// summoner's name.
    /// </summary>
    public void ApplyGlobalCharSimpleUnit(Unit unit, Unit summoner)
    {
        if (unit.player.globalChars is not { } global) return;
        var name = summoner == null ? unit.unitName : summoner.unitName;
        Take(global.commonChars);
        Take(global.GetDefenceTypeChars(unit.defenceType));
        Take(global.FindNameMatchChars(name));
        Take(global.FindUnitNameChars(name));

        void Take(List<Characteristic> chars)
        {
            foreach (var c in chars)
                if (CharAppliable.ApplyCheckSimpleUnit(unit, c.type)) charList.ApplyFromOther(c);
        }
    }

    public void LoadCommonChar() => levelAdd = charList.GetCharGainInt(CharType.CommonLevelAdd);
}
