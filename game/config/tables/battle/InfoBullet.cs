using System.Collections.ObjectModel;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a weapon or a skill sends on its way.</summary>
[XmlRoot("Bullet")]
public class InfoBullet
{
    [XmlIgnore] public string name = "";

    // How the projectile looks: one of these two is given.
    [XmlElement("ModelRef")] public InfoModelRef modelRef;
    [XmlElement("ModelStyleRef")] public InfoModelStyleRef modelStyleRef;
    [XmlElement("Controller")] public InfoController controller = new();
    [XmlElement("EffectList")] public InfoEffectList effectList = [];
    [XmlElement("Param")] public Param param = [];

    static Dictionary<string, InfoBullet> _dict = [];
    public static ReadOnlyCollection<string> types { get; private set; } = ReadOnlyCollection<string>.Empty;

    public static bool Init() => TableFile.Load(nameof(InfoBullet), () =>
    {
        var bullets = new Dictionary<string, InfoBullet>();
        TableFile.ReadFolder<InfoBullet>("Bullet", (file, bullet) =>
        {
            bullet.name = file;
            bullets.Add(file, bullet);
        });
        _dict = bullets;
        types = bullets.Keys.ToArray().AsReadOnly();
        return true;
    });

    public static InfoBullet Get(string name)
    {
        if (_dict.TryGetValue(name, out var bullet)) return bullet;
        TavoLog.Error("Get bullet info fail: " + name);
        return null;
    }
}

/// <summary>The class that steers a projectile.</summary>
public class InfoController
{
    [XmlAttribute] public string name = "";
}
