using System.Numerics;

namespace Lampwarden.Game;

/// <summary>A ship that another one has launched.</summary>
public class KzUnitAI_Summoned : KzUnitAI
{
    const float fieldMargin = 100;

    /// <summary>The pilot of the summoner; none when that one has another kind of pilot.</summary>
    protected KzUnitAI_Summoner _summoner;

    int summonerLife;

    /// <summary>Whether its summoner is there, if only as a wreck, and has not come back from the pool as another ship.</summary>
    protected bool hasSummoner => _summoner != null && !_summoner.unit.isFree && _summoner.unit.life == summonerLife;
    protected bool hasLivingSummoner => hasSummoner && !_summoner.unit.isDie;

    public override void Init(Unit enemyBase, int player, int chl, Unit summoner = null)
    {
        _summoner = summoner == null ? null : summoner.Get<KzUnitAI_Summoner>();
        summonerLife = summoner == null ? 0 : summoner.life;
        base.Init(enemyBase, player, chl, summoner);
    }

    /// <summary>Moves a craft that flies by itself instead of ordering its hull about. It stays within the field.</summary>
    protected void PutAt(Vector2 place) => Object.Position2 = WithinField(place);

    protected static Vector2 WithinField(Vector2 place)
    {
        var limit = new Vector2(KzBattle.battleFieldMaxHalfX, KzBattle.battleFieldMaxHalfY) - new Vector2(fieldMargin);
        return Vector2.Clamp(place, -limit, limit);
    }

    protected static Vector2 DirectionOf(Vector2 way) => way == Vector2.Zero ? way : Vector2.Normalize(way);
    protected static Vector2 RightOf(Vector2 direction) => new(direction.Y, -direction.X);

    /// <summary>Whether the ship is on its summoner's left, seen in the direction in which both fly.</summary>
    protected bool isLeftOfSummoner => forward * (x - _summoner.unit.position.X) < 0;
}
