using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public partial class CharacteristicsList
{
    /// <summary>Loads the characteristics that every part of this name has.</summary>
    public void LoadXml_Fix(XmlNode fixCharNode, Part part) => LoadFix(fixCharNode, part, mustFit: true);

    /// <summary>Loads the characteristics of a one-piece unit, whose part takes everything.</summary>
    public void LoadXml_FixSimple(XmlNode fixCharNode, Part part) => LoadFix(fixCharNode, part, mustFit: false);

    void LoadFix(XmlNode node, Part part, bool mustFit)
    {
        foreach (var e in Entries(node))
            if (Read(e, "Fix", -1) is { } c && (!mustFit || Fits(c, part))) Add(c);
    }

    public void LoadXml_Quality(XmlNode charNode, DataPart dataPart, Part part)
    {
        foreach (var e in Entries(charNode))
            if (dataPart.QualityTest(part.Name, TavoXmlUtils.ReadAttrStr(e, "quality", "0+"), out var quality)
                && Read(e, "Quality", quality) is { } c && Fits(c, part)) Add(c);
    }

    /// <summary>Loads the characteristics that open with the part's stars. Their value grows with its level and item level, not with stars.</summary>
    public void LoadXml_StarUpUnlock(XmlNode starUpUnlockCharNode, Part part)
    {
        foreach (var e in Entries(starUpUnlockCharNode))
        {
            if (ReadType(e) == CharType.None || !part.IsUnlockedByStar(TavoXmlUtils.ReadAttrInt(e, "condition", 0), out var star)) continue;
            var factor = ItemLevelFactor(part);
            var c = new Characteristic(provider, ReadType(e),
                TavoXmlUtils.ReadAttrFloat(e, "base", 0) * factor, TavoXmlUtils.ReadAttrFloat(e, "levelUp", 0) * factor, 0, 1,
                TavoXmlUtils.ReadAttrEnum(e, "scope", CharScope.Self), "StarUpUnlock." + star, part.quality,
                TavoXmlUtils.ReadAttrStr(e, "target", ""), disableStarUp: true);
            if (Fits(c, part)) Add(c);
        }
    }

    // The factor for the part's item level: from 1 at the lowest of the quality up to 1 + rate at the highest.
    static float ItemLevelFactor(Part part)
    {
        var rate = ConfigPartGrowth._.StarUpUnlockCharValueAddRate[part.quality].value;
        if (rate <= 0) return 1;
        var lowest = ConfigPartRandom.IlvlMin(part.quality);
        var range = ConfigPartRandom.IlvlMax(part.quality) - lowest;
        return 1 + rate * (range == 0 ? 0 : Maths.Clamp01((float)(part.ilvl - lowest) / range));
    }

    public void Load_Affix(DataPart dataPart, Part part)
    {
        foreach (var id in dataPart.affixIds)
        {
            var affix = InfoAffix.Get(id);
            if (affix is not { active: true })
            {
                TavoLog.Debug($"Load_Affix: affix not found or unactive: {dataPart.id}:{id}");
                continue;
            }
            if (affix.type != InfoAffix.Type.Characteristics || !AddAffix(affix, affix.charType1, affix.baseValue1, affix.scope1, dataPart, part))
                continue;
            if (affix.charType2 != CharType.None) AddAffix(affix, affix.charType2, affix.baseValue2, affix.scope2, dataPart, part);
        }
    }

    bool AddAffix(InfoAffix affix, CharType type, float value, CharScope scope, DataPart dataPart, Part part)
    {
        if (scope == CharScope.Self && !CharAppliable.ApplyCheck(part, type, ""))
        {
            TavoLog.Error($"part[{part.Name}.{dataPart.id}] cannot apply char[{type}][{affix.name}]");
            return false;
        }
        Add(new Characteristic(provider, type, value, scope, "Affix." + affix.id, affix.quality, ""));
        return true;
    }

    // ---- reading one entry ----

    static IEnumerable<XmlNode> Entries(XmlNode list) => list == null ? [] : list.ChildrenNamed("Characteristic");
    static CharType ReadType(XmlNode e) => TavoXmlUtils.ReadAttrEnum(e, "name", CharType.None);

    Characteristic Read(XmlNode e, string remark, int quality)
    {
        var type = ReadType(e);
        return type == CharType.None ? null : new Characteristic(provider, type,
            TavoXmlUtils.ReadAttrFloat(e, "base", 0), TavoXmlUtils.ReadAttrFloat(e, "levelUp", 0), TavoXmlUtils.ReadAttrFloat(e, "starUp", 0),
            TavoXmlUtils.ReadAttrFloat(e, "starLevelFactor", 1), TavoXmlUtils.ReadAttrEnum(e, "scope", CharScope.Self),
            remark, quality, TavoXmlUtils.ReadAttrStr(e, "target", ""), disableStarUp: false);
    }

    static bool Fits(Characteristic c, Part part)
    {
        if (c.scope != CharScope.Self || CharAppliable.ApplyCheck(part, c.type, c.target)) return true;
        TavoLog.Error($"part[{part.Name}] cannot apply char[{c.type}]");
        return false;
    }
}
