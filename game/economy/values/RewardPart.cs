using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A part, given by its name, whole, by a template, or only by its quality. It is made once, when it is first shown or
/// granted: what the player has seen is what they get.
/// </summary>
public class RewardPart : RewardBase
{
    /// <summary>The content level of a part that is drawn; below 0 the level is drawn, too.</summary>
    public int cLevel;
    public PartRType randomType = PartRType._Error;
    public RewardPartMode mode;
    public InfoPartTemplate fromTemplate;
    public InfoPartData fromData;

    public DataPart dataPart { get; private set; }
    public int star { get; private set; }

    public override RewardClazz clazz => RewardClazz.Part;
    bool isDrawn => mode == RewardPartMode.Random && name == "";

    // ---- which part ----

    public RewardPart Init_Special(string name, int star)
    {
        if (!Exists(name)) return this;
        var own = PartDefine.GetDefaultQuality(name);
        if (own <= PartQuality.Peerless4) TavoLog.Error("RewardPart.Init_Special: use a random quality=" + own);
        return Set(RewardPartMode.Special, name, own, star);
    }

    public RewardPart Init_Random(int quality, string name, int cLevel, PartRType type, int star)
    {
        if (name != "" && !Exists(name)) return this;
        // From this quality on a part is always the same.
        if (quality >= PartQuality.Rare5) return Set(RewardPartMode.Special, name, PartDefine.GetDefaultQuality(name), star);
        randomType = type;
        this.cLevel = cLevel;
        return Set(RewardPartMode.Random, name, quality, star);
    }

    public RewardPart Init_Data(InfoPartData data)
    {
        if (!Exists(data.n)) return this;
        fromData = data;
        return Set(RewardPartMode.Data, data.n, data.q, data.s);
    }

    public RewardPart Init_Template(string templateName)
    {
        fromTemplate = InfoPartTemplate.Get(templateName);
        if (fromTemplate == null) TavoLog.Error("RewardPart.Init_Template: template not found ,name=" + templateName);
        return Exists(fromTemplate?.n ?? "") ? Set(RewardPartMode.Template, fromTemplate.n, fromTemplate.q, fromTemplate.s) : this;
    }

    bool Exists(string part) => isValid = PartDefine.Exists(part);

    RewardPart Set(RewardPartMode mode, string name, int quality, int star)
    {
        this.mode = mode;
        this.name = name;
        this.quality = quality;
        this.star = star;
        amount = 1;
        return this;
    }

    public RewardPart CreateData()
    {
        if (isValid && dataPart == null) dataPart = Make();
        return this;
    }

    DataPart Make()
    {
        if (mode == RewardPartMode.Data) return fromData.Create();
        if (mode == RewardPartMode.Template) return fromTemplate.Create();
        if (mode == RewardPartMode.Random)
        {
            if (cLevel < 0) cLevel = ConfigCLevel.GetRandom();
            if (name == "")
            {
                if (randomType == PartRType._Error) randomType = ConfigPartRandom.RandomGet_RType(quality);
                name = PartRandom.Pick(quality, randomType, cLevel);
            }
        }
        var part = quality < PartQuality.Rare5 ? PartRandom.CreatePart_NameQuality(name, quality, cLevel) : PartRandom.CreatePart_DefaultQPI(name);
        if (star > 0) part.star = star;
        return part;
    }

    public override void Reset() => dataPart = null;

    // ---- how it looks ----

    public override Sprite image =>
        !isValid ? Icon("CommonIcon", "Unknown")
        : !isDrawn ? IconOrUnknown("PartIcon", PartDefine.GetIcon(name))
        : Icon("CommonIcon", randomType == PartRType._Error ? "Part" : "PartRType/" + randomType);

    public override string nameText =>
        !isValid ? TavoLocalization.Get("UnknownPartName")
        : !isDrawn ? TavoLocalization.GetCore(kind, name)
        : randomType == PartRType._Error ? TavoLocalization.Get("Part") : TavoLocalization.Get("PartRType", randomType.ToString());

    string kind => PartDefine.GetType(name).ToString();

    public override string desc => nameText;

    /// <summary>Quality and kind, which a name such as "Reed" does not tell; null while it is yet to be drawn.</summary>
    public string kindText => isValid && !isDrawn ? KzUtils.PartQualitySubText(quality, PartDefine.GetSub(name), isShort: true) : null;

    public override string longDesc
    {
        get
        {
            if (!isValid) return TavoLocalization.Get("UnknownPartDesc");
            if (isDrawn) return Coloured(desc) + "\n";
            var mark = TavoLocalization.GetEmptyIfNull(TavoLocalization.Core, kind + "SubMark", name);
            var line = $"{TavoLocalization.Get("Part")} {TavoLocalization.Get("PartSub", PartDefine.GetSub(name).ToString())} {mark}".TrimEnd();
            var story = TavoLocalization.GetEmptyIfNull(TavoLocalization.Core, kind + "Desc", name);
            return $"{Coloured(desc)}\n<size=24>{AttributeValueFmt.Highlight3(line)}</size>\n{story}".Trim();
        }
    }

    // ---- granting it ----

    public override void AS_ApplyAdd(Json request)
    {
        if (!isValid)
        {
            GameClient.SetClientVersionNoSupport(name);
            return;
        }
        CreateData();
        KzWorldData.parts.AS_Add(dataPart, request);
        if (dataPart.type != PartType.MainFrame) return;

        // A hull becomes a ship at once.
        var unit = new DataCustomUnit { nickName = TavoLocalization.GetCore("MainFrameDefaultUnitAgent", name), rootId = dataPart.id };
        KzWorldData.customUnits.AS_Add(unit, request);
        dataPart.installOn = unit.id;
        RewardCustomUnit.AnnounceNewShips();
    }
}
