using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Makes every projectile for every faction, and looks for what its kind cannot do without.</summary>
static class Projectiles
{
    public static void Check(Mistakes mistakes)
    {
        var sounds = CodeNames.Sounds.ToHashSet();
        foreach (var (place, shot) in XmlReview.Things<InfoBullet>())
        {
            var param = ContentXml.Read(mistakes, Resources.FileOf("Data/Info/Bullet/" + shot.name, ".xml"))?.Child("Param");
            foreach (var other in new[] { "aoeEffect", "subType" }.Select(word => param?.Find(word)).OfType<XmlValue>())
                mistakes.UnlessKnown(other.Place, "Projectile", other.Text, InfoBullet.types);

            if (param?.Find("fireSound") is { } sound) mistakes.UnlessKnown(sound.Place, "Sound", sound.Text, sounds);

            var controller = shot.controller.name;
            if (BulletManager.IsScripted(controller)) continue;
            if (!BulletManager.IsController(controller))
            {
                mistakes.Unknown(place, "Controller", controller, Registry<Projectile>.Names.Where(BulletManager.IsController));
                continue;
            }
            foreach (var lack in Common.factions.Keys.Select(faction => Lack(shot, faction)).Where(lack => lack != null).Distinct())
                mistakes.Add(place, $"A {controller} needs {lack}.");
        }
        // Some hits belong to the look of a projectile.
        foreach (var file in new[] { "Bullet", "Model/Bullet" }.SelectMany(folder => Resources.FilesIn("Data/Info/" + folder, ".xml")))
            if (ContentXml.Read(mistakes, file)?.Child("Param") is { } words)
                foreach (var hit in words.Values.Where(word => word.Name is "hitEffect" or "weaponFireEffect"))
                    if (hit.Text is not ("" or EffectManager.None)) mistakes.UnlessKnown(hit.Place, "Effect", "Hit_" + hit.Text, DefineEffectStyle.Names);
    }

    static string Lack(InfoBullet shot, int faction)
    {
        var owner = new SceneObject().Add<EmptyUnit>();
        owner.Init(new PlayerData { faction = faction }, "Owner");
        var made = BulletManager.CreateUnmanaged<Projectile>(shot.name, owner, owner.Object);
        var lack = made == null ? "a model with all that its kind looks for" : Lack(made, shot.param);
        owner.Object.Destroy();
        return lack;
    }

    static string Lack(Projectile made, Param words)
    {
        bool Lacks(string word) => words.GetFloat(word, 0) <= 0;
        return made switch
        {
            Bullet when Lacks("speed") || Lacks("distance") => "a speed and a distance",
            Bullet and not BulletIon when made.Get<Collider>() == null => "a collider",
            AOE when made.Object.GetBelow<SpriteAnim>() == null => "a SpriteAnim, or nothing is seen of it",
            AOE2 or FixAOESustained when made.model.PlayEffect("Attack") == null => "the effect \"Attack\"",
            Beam or RangeFlamer when Lacks("distance") => "a distance",
            Beam { width: <= 0 } => "a width",
            AppointFlash { effectDuration: <= 0 } or AppointImpulse { playDuration: <= 0 } => "a playDuration",
            _ => null,
        };
    }
}
