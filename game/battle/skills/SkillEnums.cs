namespace Lampwarden.Game;

public enum SkillCategory { None, Damage, Support, Modify, AttackEffect }

/// <summary>
/// Active: cast by the player or the AI, until it is cancelled. TriggerCast: casts itself when it is ready, unless its class forbids that,
/// and ends after its duration. Passive: works all the time. Special: has no casts.
/// </summary>
public enum SkillMode { Active, TriggerCast, Passive, Special }

public enum SkillTargetType { SingleEnemy, Circle, Position, Direciton, Self, None }

public enum SkillState { Casting, Cooldown, Ready }

/// <summary>Which friends an aura serves: those of its lane, all, those near.</summary>
public enum AuraAreaType { Channel, All, Radius }
