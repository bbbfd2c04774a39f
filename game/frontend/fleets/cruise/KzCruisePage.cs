namespace Lampwarden.Game;

/// <summary>The page of the fleets that sail by themselves. It shows one at a time, and tells of other players' attacks.</summary>
public class KzCruisePage : FleetModePage
{
    public const string pageName = "Cruise";
    public const string SubLabel_CruiseFleetView = "CruiseFleetView", SubLabel_CruiseFleetEdit = "CruiseFleetEdit";

    public static KzCruisePage instance;

    protected override string viewLabel => SubLabel_CruiseFleetView;
    protected override string editLabel => SubLabel_CruiseFleetEdit;
    protected override string shopPage => "ShopCruise";

    /// <summary>The fleet under way, behind the plates.</summary>
    public KzCruiseUnitShow unitShow => goWorldObject.GetBelow<KzCruiseUnitShow>(inactiveToo: true);

    public override void SceneInit()
    {
        instance = this;
        base.SceneInit();
        KzCruiseFleetUIEvent.Init();
    }

    protected override void Frame() => KzCruisePVPDefenceNoticeMainPanel.CheckShow();

    public void OnClickCruisePVPRecord()
    {
        Feedback.Click();
        KzCruisePVPRecordMainPanel.ShowSubWindow();
    }
}
