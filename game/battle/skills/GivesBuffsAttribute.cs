namespace Lampwarden.Game;

/// <summary>Buffs of this kind of skill that read numbers from its table: the content check then counts those numbers as read.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class GivesBuffsAttribute(params Type[] buffs) : Attribute
{
    public Type[] Buffs { get; } = buffs;
}
