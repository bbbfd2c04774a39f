using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>What the editors have in store and no screen uses yet.</summary>
public sealed class SparePieceTests : Dockyard
{
    [Fact]
    public void The_fleet_camera_scrolls_to_its_end_follows_a_finger_and_jumps_unless_it_is_locked()
    {
        Open("UnitEditor");
        KzUnitEditorPage.instance.Object.IsOn = false;    // nothing of the interface shall lie under the finger
        var camera = new SceneObject("Parade") { Position = new Vector3(0, 0, -1000) }.Add<KzFleetCamera>();
        (camera.worldYEnd, camera.worldYEndInSimple, camera.zGradient) = (6000, 9000, 0.1f);
        camera.simpleUnitPos = new SceneObject("Ships") { Position = new Vector3(50, 2000, 0) };

        camera.ButtonCtrlMove(1);
        Pass(0.5f);
        Assert.Equal(new Vector3(0, 6000, -400), camera.Object.Position);

        var aside = Screen.Center + new Vector2(400, 100);
        Touch(Input.Press, Screen.Center);
        Touch(Input.Move, aside);
        Touch(Input.Release, aside);
        var dragged = camera.Object.Position;
        Assert.True(dragged is { X: -100, Y: < 6000 }, $"{dragged}");

        camera.LockForAMoment();
        Kz2FleetUIEvent.ChangeItemTypeInShow(GenericType.Unit);
        Pass(1.2f);
        Assert.Equal((dragged, 9000), (camera.Object.Position, camera.worldYEnd));

        Kz2FleetUIEvent.ChangeItemTypeInShow(GenericType.Unit);
        Pass(1);
        Assert.Equal((new Vector3(50, 2000, -800), false), (camera.Object.Position, camera.lockMove));
        camera.Object.Destroy();
    }

    [Fact]
    public void Operations_wait_behind_More_in_windows_of_their_own()
    {
        Open("Item");
        var given = new List<object>();
        OperButtonInfo[] rare = [new() { onClick = button => given.Add(((OperButton)button).data1) }];
        var row = Resources.Load<Template>("GUI/Controls/OperationRow").Copy(LobbyPageManager.CurPage.Object).Add<OperButtonList>();
        row.Object.Rect.Place(100, 600, 792, 136);
        row.prefabOperButton = Resources.Load<Template>("GUI/Prefab/OperButton");
        row.ShowAddMore(row.Object, null, [new()], rare, "the thing", null, null);
        Pass(0.1f);
        Assert.Equal(["More", "Close"], row.Object.Children.Select(button => button.Name));
        Tap(row.Object.FirstChild);
        Tap("Box/Operations/Close");
        Assert.Equal(["the thing"], given);
        PopupOperButtonListWindow.HideWindow();

        var part = new PartFilter().SetOnlyNoInstall(true).Get()[0];
        var panel = PartInfoPopupWindow.Show(part, Screen.Center, true);
        panel.Show(part, null, null, PartInfoShowFlag.None, "");
        PopupPartOperButtonListWindow.ShowWindow(Screen.Center, false).Init(panel, [new PartInfoOperButtonInfoLock(null)]);
        Pass(0.5f);
        Tap("PopupPartOperButtonListWindow/Operations/Lock");
        Assert.Equal((true, "Unlock"), (part.isLock, TextOf("Lock/Text")));
    }

    [Fact]
    public void Widgets_that_are_used_again_keep_nothing_of_the_last_ship()
    {
        Open("Item");
        var panel = new SceneObject("Widgets", LobbyPageManager.CurPage.Object);
        var marks = new SceneObject("Marks", panel).Add<Kz2GenericInfo_UnitBuildPointPanel>();
        for (var i = 0; i < 3; i++) _ = new SceneObject("Mark", marks.Object);
        marks.textSkillPoint = Label();
        var (score, level) = (Label(), Label());
        score.Object.Add<Kz2GenericInfo_ScoreText>();
        level.Object.Add<Kz2GenericInfo_LevelBaseText>().showLock = true;

        var (fighter, commander) = (Roster.GetUnitSource("Human_Fighter"), Roster.GetUnitSource("Human_Boss1"));
        Assert.Equal((fighter.unitConfig.buildPoint, false, $"{fighter.score}", "28"), Show(fighter));
        Assert.Equal((0, true, $"{commander.score}", "28"), Show(commander));
        Assert.Contains("Locked", Show(Roster.turrets.First(turret => !turret.isInFleet)).Level);
        Assert.Equal((0, false, "", ""), Show(Kz2GenericSource.EMPTY));

        Text Label() => Resources.Load<Template>("GUI/Controls/Label").Copy<Text>(panel);

        (int Marks, bool HasSkillPoints, string Score, string Level) Show(Kz2GenericSource source)
        {
            Kz2GenericInfoMainPanel.Broadcast(panel, source);
            return (marks.Object.Children.Count(mark => mark.IsOn), marks.textSkillPoint.Content != "", score.Content, level.Content);
        }
    }

    [Fact]
    public void A_part_panel_shows_a_cell_of_its_own_only_when_it_is_asked_to()
    {
        Open("Item");
        var part = new PartFilter().SetOnlyNoInstall(true).Get()[0];
        var panel = PartInfoPopupWindow.Show(part, Screen.Center, true);
        panel.partGridButton = Resources.Load<Template>("GUI/Parts/PartButton").Copy<PartGridButton>(panel.Object);
        foreach (var isAsked in new[] { false, true })
        {
            panel.showPartGrid = isAsked;
            panel.Show(part, null, null, PartInfoShowFlag.None, "");
            Assert.Equal((isAsked, isAsked ? part : null), (panel.partGridButton.Object.IsOn, panel.partGridButton.partData));
        }
    }

    [Fact]
    public void A_ship_opens_its_book_at_a_tap_but_not_when_it_is_held()
    {
        Open("Item");
        var ship = new SceneObject("Ship", LobbyPageManager.CurPage.Object).Add<Kz2FleetDescShow>();
        ship.SetSource(Roster.customUnits[0]);
        (Action Hold, bool Opens)[] presses = [(() => Pass(0.7f), false), (() => Pass(0.1f), true), (() => GameLoop.Step(0.8f), true)];    // a slow frame
        foreach (var (hold, opens) in presses)
        {
            TavoModalDialogManager.ExitAllWindow();
            ship.OnPointerDown(new PointerEvent());
            hold();
            ship.OnPointerUp(new PointerEvent());
            Assert.Equal(opens, TavoModalDialogManager.IsWindowInShown("MessageBoxBook"));
        }
    }
}

public class FleetFormationTests
{
    [Theory]
    [InlineData(0, 0, 404, FleetFormation.PlaceType.Center)]
    [InlineData(-4, -4, 0, FleetFormation.PlaceType.Back)]
    [InlineData(4, 4, 808, FleetFormation.PlaceType.Front)]
    [InlineData(-3, 2, 601, FleetFormation.PlaceType.Left)]
    [InlineData(4, -1, 308, FleetFormation.PlaceType.Right)]
    public void A_place_has_its_number_and_its_side(int x, int y, int coordinate, FleetFormation.PlaceType side)
    {
        Assert.Equal((coordinate, side), (FleetFormation.OffsetToCoordinate(x, y), FleetFormation.GetPlaceType(x, y)));
        Assert.Equal(x, FleetFormation.OffsetX(FleetFormation.CoordinateToOffsetX(coordinate)));
        Assert.Equal(y, FleetFormation.OffsetY(FleetFormation.CoordinateToOffsetY(coordinate)));
    }
}
