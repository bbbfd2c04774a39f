using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The key figures of a ship, one child for each.</summary>
public class Kz2GenericInfo_CharInfoPanel : Component, IShowSource
{
    /// <summary>True where the score of the whole squadron is shown instead.</summary>
    public bool hidesScore;

    public void MC_Show(Kz2GenericSource source) => Show(source.intactUnit);

    public void Show(Unit unit)
    {
        foreach (var item in Object.OfChildren<Kz2GenericInfo_CharInfoItem>()) item.Show(hidesScore && item.Name == "Score" ? null : unit);
    }
}

/// <summary>The figure that its object is named after. It hides when the ship has none, and explains itself when pressed.</summary>
public class Kz2GenericInfo_CharInfoItem : Component, IPointerDown
{
    public Text textValue;

    string info = "";

    public void Show(Unit unit)
    {
        var figure = unit != null ? FigureOf(unit) : null;
        Object.IsOn = figure != null;
        if (figure is not var (value, explanation)) return;
        textValue.Content = value.ToString();
        info = explanation;
        if (Object.GetBelow<FigureChange>(inactiveToo: true) is { } change) change.Follow(unit, textValue.Content);
    }

    (object Value, string Info)? FigureOf(Unit unit)
    {
        var hasShield = unit.shieldInfo.shieldEnable && !unit.Name.Contains("Turret");
        var gun = unit is SimpleUnit ship && ship.weapon != null && ship.weapon.attackInfo.attack != 0 ? ship.weapon : null;
        return Name switch
        {
            "Score" => (unit.score, $"{TavoLocalization.Get("Score")} {unit.score}"),
            "HP" => (unit.hp, PartInfoCollector.TextOf(unit.mainInfo.ToInfoText)),
            "MoveSpeed" => unit.engine.moveSpeed > 1 ? (unit.engine.moveSpeed, PartInfoCollector.TextOf(unit.engineInfo.ToInfoText)) : null,
            "ShieldHP" => hasShield ? (unit.shieldInfo.shieldHp.total, PartInfoCollector.TextOf(unit.shieldInfo.ToInfoText)) : null,
            "Attack" => gun != null ? (gun.dps, PartInfoCollector.TextOf(lines => gun.weaponInfo.ToInfoText(gun, lines, false))) : null,
            "FireDistance" => gun != null ? ($"{gun.weaponInfo.fireDistance:F0}", gun.weaponInfo.ToFireDistanceText()) : null,
            _ => (textValue.Content, info),
        };
    }

    public void OnPointerDown(PointerEvent data) => Feedback.ExplainAt(data, info);
}
