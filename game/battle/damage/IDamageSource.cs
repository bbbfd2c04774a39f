namespace Lampwarden.Game;

/// <summary>A skill or a buff that deals damage on its own account and wants to hear what came of it.</summary>
public interface IDamageSource
{
    /// <summary>A hit reached its target and is about to meet the defences.</summary>
    void OnAttackOn(TargetPick pick);
    void OnDamageOn(Unit target, int realDamage);
    void OnShieldDamageOn(Unit target, int realDamage);
    void OnArmorDamageOn(Unit target, int realDamage);

    // The colours of its floating numbers.
    int tipsColorIndexOnUnit { get; }
    int tipsColorIndexOnShield { get; }
    int tipsColorIndexOnArmor { get; }

    string name { get; }
    string category { get; }
}
