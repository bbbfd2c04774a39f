namespace Lampwarden.Game;

public enum SkillCategory { None, Damage, Support, Modify, AttackEffect }
