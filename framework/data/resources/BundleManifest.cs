using System.Xml.Serialization;

namespace Lampwarden.Framework;

/// <summary>Lists the bundles of a resource set. It travels in a bundle of its own, named as the set.</summary>
[XmlRoot("AssetBundleManifest")]
public class BundleManifest
{
    public const string AssetName = "AssetBundleManifest";

    public class Entry
    {
        [XmlAttribute] public string name;

        /// <summary>Where its content stands among the plain files: "Data/Config" for data/config.abb.</summary>
        [XmlAttribute] public string folder = "";

        /// <summary>All bundles that must be open with it, directly or not, with blanks between them.</summary>
        [XmlAttribute] public string needs = "";
    }

    [XmlElement("Bundle")] public Entry[] bundles = [];
}
