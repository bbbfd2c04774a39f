using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>Something the forge makes out of other things.</summary>
[XmlType("Forge")]
public class InfoForge
{
    [XmlAttribute] public string name;
    [XmlAttribute] public string content = "", showColumn = "Other";
    [XmlAttribute] public bool enable = true;
    [XmlAttribute] public string itemPanelName = "";

    /// <summary>The forge opens a dialog before it makes this, since the player has to pick what it costs.</summary>
    [XmlAttribute] public bool openAlways;
    [XmlAttribute] public float createWaitTime = 1.25f;

    /// <summary>How many are made at once.</summary>
    [XmlAttribute] public int batch = 1;
    [XmlElement("Controller")] public InfoControllerParam infoController = new();
    [XmlElement("Reward")] public List<InfoReward> rewards = [];
    [XmlElement("Consume")] public List<InfoConsume> consumes = [];
    [XmlIgnore] public string mainTypeName = "";

    public static InfoForgeList normalList;

    public static bool Init() => TableFile.Load<InfoForgeList>("Data/Define", "ForgeNormal", table =>
    {
        foreach (var offer in table.offers) offer.mainTypeName = "Normal";
        normalList = table;
    }, nameof(InfoForge));
}

[XmlRoot("ForgetList")]
public class InfoForgeList
{
    [XmlElement("Forge")] public List<InfoForge> offers = [];
}
