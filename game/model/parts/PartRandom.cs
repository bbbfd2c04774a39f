using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Draws random parts. Those of qualities 1 to 4 roll item level, potential and affixes; all others are as defined.
/// The records belong to nobody yet.
/// </summary>
public static class PartRandom
{
    // ---- which part ----

    public static string Pick(int quality, float cLevel) =>
        Pick(quality, cLevel, require => require <= cLevel, $"PartRandom.Pick({quality},{cLevel}): ");

    public static string Pick(int quality, float maxCLevel, float minCLevel) =>
        Pick(quality, maxCLevel, require => require >= minCLevel && require <= maxCLevel,
            $"PartRandom.Pick({quality},maxCLevel={maxCLevel},minCLevel={minCLevel}): ");

    static string Pick(int quality, float cLevel, Func<float, bool> check, string call)
    {
        string name, reason;
        if (quality < PartQuality.Rare5)
        {
            name = PickOfType(quality, ConfigPartRandom.RandomGet_RType(quality));
            reason = "random : name is null";
        }
        else if (cLevel < 1)
        {
            name = PartDefine.GetWEAll(quality).Get();
            reason = "special cLevel<=0 : name is null";
        }
        else
        {
            name = PartDefine.GetWEAll(quality).Get(check);
            reason = "special cLevel>0 : name is null";
        }
        if (name == null) TavoLog.Error(call + reason);
        return name;
    }

    /// <summary>
    /// The name of a random part of that type. A special part that asks for exactly this content level is not among them.
    /// </summary>
    public static string Pick(int quality, PartRType type, float cLevel)
    {
        if (quality < PartQuality.Rare5 || cLevel < 1) return PickOfType(quality, type);
        return PartDefine.GetWERType(quality).TryGetValue(type, out var table) ? table.Get(require => require < cLevel) : null;
    }

    static string PickOfType(int quality, PartRType type) =>
        PartDefine.GetWERType(quality).TryGetValue(type, out var table) ? table.Get() : null;

    // ---- the part itself ----

    public static DataPart CreatePart_DefaultQPI(string name) => _CreatePart_NoAffix(name,
        PartDefine.GetDefaultQuality(name), PartDefine.GetDefaultIlvl(name), PartDefine.GetDefaultPotential(name));

    /// <param name="cLevel">Below 0 for the best item level of the quality.</param>
    public static DataPart CreatePart_NameQuality(string name, int quality, float cLevel)
    {
        if (quality is < PartQuality.Superior1 or > PartQuality.Peerless4) return CreatePart_DefaultQPI(name);
        var data = _CreatePart_Affix(name, quality, cLevel, out var part);
        if (part != null) part.Object.Destroy();
        return data;
    }

    public static DataPart CreatePart_Quality(int quality, float cLevel)
    {
        var name = PickOfType(quality, ConfigPartRandom.RandomGet_RType(quality));
        if (name != null) return CreatePart_NameQuality(name, quality, cLevel);
        TavoLog.Error($"PartRandom.CreatePart_Quality({quality},{cLevel}): name is null");
        return null;
    }

    public static DataPart _CreatePart_NoAffix(string partName, int quality, int ilvl, int potential)
    {
        if (!PartDefine.Exists(partName))
        {
            TavoLog.Error("partDefine is not exists: " + partName);
            return null;
        }
        var data = new DataPart { name = partName, quality = quality, level = 1, ilvl = ilvl, potential = potential };
        data.CalcMemoryData();
        return data;
    }

    /// <param name="part">A living part that the affixes were tried on; the caller destroys its object.</param>
    public static DataPart _CreatePart_Affix(string partName, int quality, float cLevel, out Part part)
    {
        part = null;
        var potential = cLevel < 0 ? ConfigPartRandom.ProtentialStandard() : ConfigPartRandom.RandomGet_Protential(cLevel);
        var ilvl = cLevel < 0 ? ConfigPartRandom.IlvlMax(quality) : ConfigPartRandom.RandomGet_Ilvl(quality, cLevel);
        var data = _CreatePart_NoAffix(partName, quality, ilvl, potential);
        if (data == null) return null;

        // The part reads its record, so every draw sees the affixes before it.
        part = Part.CreateSinglePartForShow(data);
        if (part == null)
        {
            TavoLog.Error($"PartRandom: {partName} cannot be shown and gets no affixes");
            return data;
        }
        RollAffixes(data, part);
        data.CalcMemoryData();    // the affixes make it worth more
        return data;
    }

    static void RollAffixes(DataPart data, Part part)
    {
        for (var n = ConfigPartQuality.Get_AffixCountPre(part.partSub, part.quality); n > 0; n--)
            if (!AddAffix(data, part, InfoAffix.Category.Pre)) Fail("pre-affix fail");

        for (var n = ConfigPartQuality.Get_AffixCountPost(part.partSub, part.quality); n > 0; n--)
            if (!AddAffix(data, part, InfoAffix.Category.Post) && !AddAffix(data, part, InfoAffix.Category.Pre)) Fail("post-affix fail(post->pre)");

        for (var n = ConfigPartQuality.Get_AffixCountRandom(part.partSub, part.quality); n > 0; n--)
        {
            var isPost = TavoProbabilityFloat.FastNewAndTest(ConfigPartRandom._.AffixPostProb, 100);
            if (isPost && AddAffix(data, part, InfoAffix.Category.Post) || AddAffix(data, part, InfoAffix.Category.Pre)) continue;
            Fail(isPost ? "random-affix fail(post->pre)" : "random-affix (Pre) fail");
        }

        void Fail(string what) => TavoLog.Error($"PartRandom: get {what}: {data.name}, q={data.quality}, ilvl={data.ilvl}");
    }

    static bool AddAffix(DataPart data, Part part, InfoAffix.Category cate)
    {
        if (InfoAffix.Random(part, cate) is not { } affix) return false;
        data.affixIds.Add(affix.id);
        return true;
    }
}
