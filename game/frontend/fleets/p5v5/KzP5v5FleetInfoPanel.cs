using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Anybody's five-against-five fleet: its owner, score and tonnage, and its flagships in a row without gaps.</summary>
public class KzP5v5FleetInfoPanel : Component
{
    public GenericUnitGridButton[] cells = [];
    public Text textFleetName, textScoreValue, textTotalTonnage;

    PlayerData _player;
    int _fleetId;

    DataP5v5Fleet fleet => _player.p5v5Fleets.Get(_fleetId);

    public static string TonnageText(int tonnage) => $"{TavoLocalization.Get("Default", "TotalTonnage")} {tonnage}/{DataP5v5Fleet.tonnageLimit}";

    public virtual void Init(int fleetId, PlayerData player)
    {
        _fleetId = fleetId;
        _player = player;
        var ships = fleet?.GetCustomUnitIds() ?? [];
        foreach (var (i, cell) in cells.Index())
        {
            if (i < ships.Count) cell.Show(player.sourceList.GetCustomUnitSource(ships[i]), false, _SetScore, OnDriverWindowOpenOrClose);
            else cell.Hide();
        }
        textFleetName.Content = KzUtils.GetP5v5FleetName(fleetId, player);
        textTotalTonnage.Content = TonnageText(fleet?.GetCurTotalTonnage(player) ?? 0);
        _SetScore();
    }

    void _SetScore() => textScoreValue.Content = (fleet?.LM_GetScore(_player) ?? 0).ToString();

    static void OnDriverWindowOpenOrClose(bool open) => KzP5v5Page.instance.OnDriverWindowOpenOrClose(open);
}
