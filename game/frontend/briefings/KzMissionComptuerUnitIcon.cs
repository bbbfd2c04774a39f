using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One kind of ship that the player will meet. A tap tells more about it.</summary>
[Needs(typeof(Button))]
public class KzMissionComptuerUnitIcon : Component
{
    const string bossEnding = "_Boss";

    public Image imageIcon;

    string unitName;
    Kz2GenericSource source;

    bool isLaneShip => KzUnitConfigDefine.Has(unitName);

    protected override void Created() => Get<Button>().Click += OnClick;

    public void InitFromMission(int missionId, int idx) => Init(KzMissionDefine.Get(KzGameMode.Mission, missionId, 0), idx);
    public void InitFromPirate(int missionId, int idx) => Init(KzMissionDefine.Get(KzGameMode.Pirate, missionId, 0), idx);

    public void Init(KzMissionList.Mission mission, int idx)
    {
        var ship = mission.units.DistinctBy(unit => unit?.name).ElementAtOrDefault(idx);
        unitName = ship?.name ?? "None";
        Object.IsOn = unitName != "None";
        if (!Object.IsOn) return;
        // A ship of the League that commands is a flagship made of parts.
        if (!isLaneShip && unitName.StartsWith("Human_") && unitName.EndsWith(bossEnding)) unitName = unitName[..^bossEnding.Length];
        var nobody = new PlayerData();
        nobody.LoadNone();
        nobody.faction = mission.faction;
        nobody.units = new();
        nobody.units.AddInList(new DataGenericUnitEx { name = unitName, level = ship.level, star = ship.star });
        source = new Kz2GenericSource(ModelExhibitNode.nodeInvisible, nobody, isLaneShip ? GenericType.Unit : GenericType.PrefabUnit, unitName);
        imageIcon.Sprite = isLaneShip ? Kz2GenericInfoComputer_Icon.IconOf(source, withLooks: true)
            : KzUIUtils.LoadSprite("GUI/UnitIcon", unitName) ?? KzUIUtils.LoadSprite("GUI/CommonIconUnitType", "CustomUnit");
    }

    public void OnClick()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        var isUpper = false;
        var point = TavoPopupWindowHelper.GetPopupScreenPointAutoUpperOrLower(ref isUpper, Object.Rect, 1, 20);
        var window = TavoModalDialogManager.ShowWindow(isLaneShip ? "PopupComputerUnitInfoWindow" : "PopupComputerPrefabUnitInfoWindow");
        if (window == null) return;
        window.SetId(this).Get<TavoModalDialogPopup>().Show(point, isUpper);
        window.Object.GetBelow<Kz2GenericInfoMainPanel>(inactiveToo: true).Show(source, null);
    }
}
