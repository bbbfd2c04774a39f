using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How a unit or a projectile looks: its template, animations, skins and effects.</summary>
[XmlRoot("Model")]
public class InfoModel
{
    [XmlIgnore] public string name = "";
    [XmlElement("ModelBasic")] public InfoModelBasic modelBasic = new();
    [XmlElement("EffectList")] public InfoEffectList effectList = [];
    [XmlElement("Param")] public Param param = [];

    static Dictionary<string, InfoModel> _dict = [];
    public static InfoModel GetIfHas(string name) => _dict.GetValueOrDefault(name);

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

    public Template model
    {
        get
        {
            _model ??= InfoModel.LoadModelType(prefab);
            if (_model == null) Log.Error("InfoModel.InfoModelBasic: model's prefab no found: " + prefab);
            return _model;
        }
    }
}
