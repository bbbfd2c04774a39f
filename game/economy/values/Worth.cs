using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An amount of something that players gain or pay, with its words and pictures. Most of them follow from its class.</summary>
public abstract class Worth
{
    public int amount { get; set; }

    /// <summary>The quality, which decides the colours.</summary>
    public int quality { get; set; }
    public string name { get; set; } = "";
    public string userNameText { get; set; } = "";
    public string userOtherInfo { get; set; } = "";

    public abstract RewardClazz clazz { get; }

    protected bool isCounted => RewardClazzHelper.IsAmountType(clazz);
    bool isNamed => clazz is RewardClazz.Account or RewardClazz.PlayerItem or RewardClazz.PlayerCollection;
    bool isPart => clazz is RewardClazz.Part or RewardClazz.Inventory;

    /// <summary>What the player has of it.</summary>
    public int balance => GameClient.isLoginOK ? Holdings.Of(clazz, name) : 0;

    // ---- words ----

    /// <summary>The thing without its amount: "Money", or the ship whose blueprints are meant.</summary>
    protected string thing =>
        isNamed ? TavoLocalization.Get(clazz.ToString(), name)
        : clazz == RewardClazz.Blueprint ? InfoGenericUnitResearch.GetNameText(name)
        : isCounted ? TavoLocalization.Get(clazz.ToString()) : "";

    public virtual string nameText => clazz == RewardClazz.Blueprint ? TavoLocalization.Format("BlueprintFullname", thing) : named;

    public virtual string desc =>
        clazz == RewardClazz.Blueprint ? InFull("BlueprintTextFormatFullname", thing) : isCounted ? InFull("AmountTextFormat", word) : "";

    string word => string.IsNullOrEmpty(userNameText) ? named : userNameText;
    string named => Word(amount, clazz.ToString(), name) ?? thing;
    string InFull(string format, string what) => Number(amount).ThousandSeparate().TextFormat(TavoLocalization.Get(format), what).ToString();

    /// <summary>Names are plurals. Some languages have another word for a single one.</summary>
    internal static string Word(int amount, string clazz, string name) =>
        amount == 1 ? TavoLocalization.GetNullIfNull(TavoLocalization.Common, clazz + "One", name) : null;

    public string descInlineIcon => isCounted ? Number(amount).Prefix(ConfigInlineIcon.Get(isNamed ? name : clazz.ToString())).ToString() : desc;
    public string shortDesc => isCounted ? Counted(Number(amount).ToString()) : desc;
    public string amountStr => isCounted ? Number(amount).ToString() : "";
    public string balanceStr => isCounted ? Number(balance).ToString() : "";
    public string balanceTextStr => isCounted ? TavoLocalization.Format("BalanceTextFormat", Number(balance)) : "";
    public abstract string longDesc { get; }

    /// <summary>The number alone says enough, except with blueprints.</summary>
    protected string Counted(string number) =>
        clazz == RewardClazz.Blueprint ? string.Format(TavoLocalization.Get("BlueprintTextFormat"), number, thing) : number;

    protected static TavoAmount Number(int amount) => new TavoAmount(amount).Abbreviate();
    protected string Coloured(string text) => $"<color=#{TavoColor.ColorToHexStr(qualityColor)}>{text}</color>";

    /// <summary>The words of the "not enough" or "no more room" kind.</summary>
    protected string Complain(string about, string aboutParts, string aboutInventory) => clazz switch
    {
        RewardClazz.Part => Message(aboutParts, name),
        RewardClazz.Inventory => Message(aboutInventory, name),
        RewardClazz.Blueprint => Message(about, TavoLocalization.Get("Blueprint")),
        _ => Message(about, isNamed ? thing : ""),
    };

    static string Message(string key, string what) => TavoLocalization.Format(TavoLocalization.Scene, "Msg", key, [what]);

    // ---- pictures ----

    public abstract Sprite image { get; }
    public Sprite glow => Frame("Glow");
    public Sprite frame => Frame("Frame");
    public Sprite gridBottom => Frame("Grid");

    Sprite Frame(string part) => Icon("CommonIcon", $"FrameType/{clazz}{part}") ?? Icon("CommonIcon", "FrameType/" + part);

    protected static Sprite Icon(string sheet, string name) => TavoResourceManager.instance.LoadAsset_Sprite("GUI/" + sheet, name);
    protected static Sprite IconOrUnknown(string sheet, string name) => Icon(sheet, name) ?? Icon("CommonIcon", "Unknown");

    // ---- colours ----

    public Color qualityColor => OfQuality(isPart ? Common.qualityColors : plainColors);
    public Color qualityIconColor =>
        OfQuality(isPart || clazz is RewardClazz.PlayerItem or RewardClazz.PlayerCollection ? Common.qualityColors : iconColors);

    protected virtual IReadOnlyList<Color> plainColors => Common.normalColors;
    protected virtual IReadOnlyList<Color> iconColors => Common.rewardColors;

    Color OfQuality(IReadOnlyList<Color> colors) => colors[Math.Clamp(quality, 0, colors.Count - 1)];
}
