using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a weapon or a skill sends on its way.</summary>
[XmlRoot("Bullet")]
public class InfoBullet
{
    [XmlIgnore] public string name = "";
    [XmlElement("Param")] public Param param = [];

    static Dictionary<string, InfoBullet> _dict = [];
    public static IReadOnlyCollection<string> types => _dict.Keys;

    public static bool Init()
    {
        _dict = [];
        TavoResourceManager.instance.LoadAllXmlData<InfoBullet>("Data/Info/Bullet", (name, bullet) =>
        {
            if (bullet == null || !_dict.TryAdd(name, bullet)) Log.Error($"Info/Bullet/{name} has some error");
            else bullet.name = name;
        }, true);
        return true;
    }

    public static InfoBullet Get(string name)
    {
        if (_dict.TryGetValue(name, out var bullet)) return bullet;
        Log.Error("Get bullet info fail: " + name);
        return null;
    }
}
