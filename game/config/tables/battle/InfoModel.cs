using System.Collections.ObjectModel;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How a unit or a projectile looks: its template, animations, skins and effects.</summary>
[XmlRoot("Model")]
public class InfoModel
{
    /// <summary>The model's name, with the folder it lies in: "Bullet/Laser".</summary>
    [XmlIgnore] public string name = "";
    [XmlElement("ModelBasic")] public InfoModelBasic modelBasic = new();
    [XmlElement("AnimList")] public InfoAnimList animList = [];
    [XmlElement("SkinList")] public infoSkinList skinList = [];
    [XmlElement("EffectList")] public InfoEffectList effectList = [];
    [XmlElement("Param")] public Param param = [];

    static Dictionary<string, InfoModel> _dict = [];
    public static ReadOnlyCollection<string> types { get; private set; } = ReadOnlyCollection<string>.Empty;

    public static bool Init() => TableFile.Load(nameof(InfoModel), () =>
    {
        var models = new Dictionary<string, InfoModel>();
        foreach (var folder in new[] { "Bullet", "SimpleUnit" })
            TableFile.ReadFolder<InfoModel>("Model/" + folder, (file, model) =>
            {
                model.name = $"{folder}/{file}";
                models.Add(model.name, model);
            });
        _dict = models;
        types = models.Keys.ToArray().AsReadOnly();
        return true;
    });

    public static InfoModel GetIfHas(string name) => _dict.GetValueOrDefault(name);

    public static InfoModel Get(string name)
    {
        if (_dict.TryGetValue(name, out var model)) return model;
        TavoLog.Error("Get info fail: " + name);
        return null;
    }

    /// <param name="modelPath">A folder below "Model" and a template in it: "Hull/Mini".</param>
    public static Template LoadModelType(string modelPath)
    {
        if (modelPath.Split('/') is [var folder, var name]) return TavoResourceManager.instance.LoadAsset<Template>("Model/" + folder, name);
        TavoLog.Error("model path is invalid:" + modelPath);
        return null;
    }
}

public class InfoModelBasic
{
    [XmlAttribute] public string prefab = "";
    Template _model;

    /// <summary>The model's template, loaded when it is first asked for.</summary>
    public Template model
    {
        get
        {
            _model ??= InfoModel.LoadModelType(prefab);
            if (_model == null) TavoLog.Error("InfoModel.InfoModelBasic: model's prefab no found: " + prefab);
            return _model;
        }
    }
}

/// <summary>Names a model and changes its look.</summary>
public class InfoModelRef
{
    [XmlAttribute] public string name = "";

    /// <summary>The model's size; 0 leaves it as it is.</summary>
    [XmlAttribute] public float scale;

    /// <summary>The colour as RRGGBBAA, empty for the faction's, and the skin.</summary>
    [XmlAttribute] public string color = "", skin = "";
}

/// <summary>Names a model that every style of ships has its own version of.</summary>
public class InfoModelStyleRef
{
    [XmlAttribute] public string name = "";

    /// <summary>The model's size; -1 leaves it as the style says.</summary>
    [XmlAttribute] public float scale = -1;
    [XmlAttribute] public string color = "", skin = "";
}

public enum AnimType { OneTime, Loop }

/// <summary>A movement of a model: one of its sprite animations, or a parameter of its animator.</summary>
[XmlRoot("Anim")]
public class InfoAnim
{
    [XmlAttribute] public string name = "";
    [XmlAttribute] public bool isSpriteAnim;

    /// <summary>The animators that play it: all of this name, or the main one when it is empty.</summary>
    [XmlAttribute] public string animator = "";
    [XmlAttribute] public AnimType type;

    /// <summary>Seconds from the movement's beginning until what it accompanies happens.</summary>
    [XmlAttribute] public float execTimePoint = 0.5f;
    [XmlAttribute] public string parameter = "";
    [XmlAttribute] public float duration = 1;
}

/// <summary>A look with effects of its own.</summary>
[XmlRoot("Skin")]
public class InfoSkin
{
    [XmlAttribute] public string name = "";
    [XmlAttribute] public int slot;
    [XmlElement("EffectList")] public InfoEffectList effectList = [];
}

[XmlRoot("AnimList")]
public class InfoAnimList : TavoXmlDictionary_Item<InfoAnim>
{
    public InfoAnim Get(string name) => this.GetValueOrDefault(name);
}

[XmlRoot("SkinList")]
public class infoSkinList : TavoXmlDictionary_Item<InfoSkin>
{
    /// <summary>The first skin in the list.</summary>
    public InfoSkin defaultSkin { get; private set; }
    public InfoSkin Get(string name) => this.GetValueOrDefault(name);

    public override void ReadXml(XmlNode node, Mistakes mistakes)
    {
        base.ReadXml(node, mistakes);
        defaultSkin = Values.FirstOrDefault();
    }
}
