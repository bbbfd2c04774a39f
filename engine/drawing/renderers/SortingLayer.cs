namespace Lampwarden.Engine;

/// <summary>What is drawn over what, from back to front.</summary>
public enum SortingLayer { Default, UnderUnit, Unit, Flyer, Effect, UIInGame }
