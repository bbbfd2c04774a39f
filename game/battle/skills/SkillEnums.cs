namespace Lampwarden.Game;

public enum SkillCategory { None, Damage, Support, Modify, AttackEffect }

/// <summary>
/// Who casts it: the player or the AI, or the skill itself when it is ready. A passive skill works all the time, a special one has no
/// casts.
/// </summary>
public enum SkillMode { Active, TriggerCast, Passive, Special }

public enum SkillTargetType { SingleEnemy, Circle, Position, Direciton, Self, None }

public enum SkillState { Casting, Cooldown, Ready }

/// <summary>Which friends an aura serves: those of its lane, all, those near.</summary>
public enum AuraAreaType { Channel, All, Radius }
