using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Keeps the surroundings of a base exploding. The blasts are for show. Nothing uses it at present.</summary>
public class KzHome : Component
{
    const int atATime = 3;

    protected override void Start()
    {
        for (var i = 0; i < atATime; i++) Run(KeepExploding());
    }

    IEnumerator KeepExploding()
    {
        var home = Get<Unit>();
        var radius = Get<CircleCollider>().radius;
        while (true)
        {
            yield return Wait.Seconds(TavoRandom.Range(0.5f, 2));
            var anywhere = TavoRandom.InsideSphere() * radius;
            var place = Object.Position2 + new Vector2(anywhere.X, anywhere.Y + 100);
            BulletManager.CreateAOE("AOE", place, new AttackInfo { aoeRadius = TavoRandom.Range(175, 225) }, home, home.faction, home.playerId);
        }
    }
}
