using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a star of a mission asks for.</summary>
public enum MissionQuestType
{
    DestroyBase, TurretLive, TurretNoDamaged, WinInTime, MerchantDead, MerchantPass, MerchantNoPass, MerchantAttack,
    FiveMinutesLive, TowerLive, EnemyBossKill, EnemyTowerKill, EnemyTurretKill, EnemyShipDead, PlayerShipDead, EnemyBossKillLeast,
}

/// <summary>How a mission is lost.</summary>
public enum MissionLoseQuestType { DestroyBase, WinInTime, PlayerShipDead, PlayerTowerDead, PlayerMerchantDead, EnemyMerchantDead }

/// <summary>Restricts what the player may send.</summary>
public enum DefenceTypeLimit { None, Light, Middle, Heavy, Super, MiddleAndHeavy }

/// <summary>How the computer spends its points.</summary>
public class AIPreference
{
    /// <summary>How much the computer gets beyond its due: -1 plays fair, 0 gets a steady little more, 1 to 4 more at once.</summary>
    [XmlAttribute] public int cheatLevel;

    /// <summary>How the computer saves: 0 sends many small waves, more saves up for big ones.</summary>
    [XmlAttribute] public int rushLevel;
}

/// <summary>The figures of a player's base.</summary>
public class KzPlayerBaseInfo
{
    [XmlAttribute] public int level, star;
    [XmlAttribute, Names(typeof(SimpleUnitDefine))] public string unitName = "";
}
