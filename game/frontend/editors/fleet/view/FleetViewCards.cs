using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A ship in the fleet view. Its camera runs only while the card is on the screen.</summary>
public abstract class FleetViewCard : Component
{
    public RawImage imageIcon;
    public Button buttonEdit, descButton;
    public Text unitName, unitType, unitSubMark, unitLevel, unitScore;

    protected KzFleetViewRRTCamera camera;

    public Kz2GenericSource source { get; private set; }

    protected abstract void OnClickEdit();

    protected override void Created()
    {
        buttonEdit.Click += OnClickEdit;
        descButton.Click += () =>
        {
            Feedback.Click();
            Kz2FleetDescShow.OpenBook(source.type, source.genericName);
        };
    }

    public void Init(Kz2GenericSource source)
    {
        this.source = source;
        camera = KzFleetViewPage.instance.CameraOf(source);
        Refresh();
    }

    protected virtual void Refresh()
    {
        unitName.Content = source.unitAgentNameText;
        unitType.Content = source.kindText;
        unitSubMark.Content = source.subMarkText;
        unitLevel.Content = $"{TavoLocalization.GetUI("Level")} <b>{source.level}</b>";
        unitScore.Content = $"{TavoLocalization.GetUI("Score")} <b>{source.score}</b>";
    }

    protected override void Late() => Film(Object.Rect.IsOnScreen);
    protected override void Disabled() => Film(false);

    void Film(bool isSeen)
    {
        if (camera == null) return;
        if (isSeen) camera.StartRender(source);
        else camera.StopRender();
        imageIcon.Texture = camera.rt;
        imageIcon.On = camera.inRendering;
    }
}

public class KzFleetViewCustomUnitGridPanel : FleetViewCard
{
    protected override void OnClickEdit()
    {
        Feedback.Play(KzAudio.UIButtonClickHouse);
        TavoModalDialogManager.ExitAllWindow();
        LobbyPageManager.instance.Show("UnitEditor", "", source.id);
    }
}

/// <summary>A ship type. One that is still locked is dim, and shows its blueprints.</summary>
public class KzFleetViewSimpleUnitGridPanel : FleetViewCard
{
    static readonly Color dim = new(0.35f, 0.4f, 0.48f);

    public Text textEdit;

    UnitPopup popup;

    protected override void Refresh()
    {
        base.Refresh();
        Kz2GenericInfoMainPanel.Broadcast(Object, source);
        imageIcon.Color = source.isInFleet ? Color.White : dim;
        textEdit.Content = TavoLocalization.GetUI("FleetView", source.isInFleet ? "Improve" : "Unlock");
        if (source.isInFleet) return;
        unitName.Content = $"<color=grey>{source.unitAgentNameText}</color>";
        unitLevel.Content = $"<color=grey>{TavoLocalization.GetUI("Locked")}</color>";
        unitScore.Content = $"{ConfigInlineIcon.Get("Blueprint")} {source.genericUnitData.researchProgress}";
    }

    protected override void OnClickEdit()
    {
        Feedback.Click();
        (popup ??= new UnitPopup(this, OnChanged, OpenDrivers)).Open(source);
    }

    // An unlock brings another model.
    void OnChanged()
    {
        var isNewModel = camera != null && source.unit != null && source.unit.Object.Parent != camera.point;
        if (isNewModel) Kz2GenericSourceList.Show(source, camera.point, false);
        Refresh();
    }

    void OpenDrivers(Kz2GenericSource ship)
    {
        var page = KzFleetViewPage.instance.panelMain;
        Kz2DriverListPanel.ShowSubWindowSwitchMask(ship, _ => page.IsOn = false, () =>
        {
            page.IsOn = true;
            Refresh();
        });
    }
}
