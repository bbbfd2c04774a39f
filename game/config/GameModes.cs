namespace Lampwarden.Game;

public enum KzGameMode { _None, Mission, Pirate, Endless, Cruise, Movie, Tutorial, SimpleMission, SimplePVP, P5v5 }

/// <summary>Whom a cruise fleet meets.</summary>
public enum KzCruiseMode { _None, Guerrilla, Normal, Boss, PVP, _Count }

public enum GenericType { Unit, BaseSkill, Turret, Base, CustomUnit, PrefabUnit }

public enum UnitRarity { Normal, Radiant, Elite, _All }
