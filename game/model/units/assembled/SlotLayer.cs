namespace Lampwarden.Game;

/// <summary>The groups in which the unit editor shows a ship's slots.</summary>
public enum SlotLayer { Weapon, Module, ModuleSkill, Defence, None }
