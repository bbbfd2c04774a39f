using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

public sealed class RefusalTests : Dockyard
{
    [Fact]
    public void What_cannot_be_done_says_why_and_costs_nothing()
    {
        const int foughtOut = 3, withTwoStars = 7;
        game.Change(player =>
        {
            player.MissionCounters.Add(new()
            {
                Mission = KzUtils.GetBigMissionId(KzGameMode.Mission, 0, foughtOut), Time = game.Server.Now, Count = ConfigMisc._.MissionBattleCount,
            });
            player.ShipTypes.Find(type => type.Name == player.FleetInUse.Units[1]).Level = player.Base.Level;
        });
        var before = WorldCopy.Take();

        Brief(foughtOut);
        Refuses("Box/Start", "BattleCountLimit");
        Refuses("Box/Sweep", "BattleCountLimit");
        Brief(withTwoStars);
        Refuses("Box/Sweep", "FastBattle3StarNeed");

        Open("FleetInUse");
        ShowPopup(Roster.allUnits.First(ship => !ship.isInFleet && !ship.isReadyForUnlock));
        Refuses("Operations/Unlock", "NoEnoughBlueprint");
        Tap("Ships/Slot2");
        Refuses("Operations/LevelUp", "BaseLevelLimit");
        Tap("Operations/DriverUp");
        Pass(1);
        Refuses("Slots/Slot3", "LevelRequireNoEnough");

        Open("UnitEditor", 1);
        Refuses("ResetPoints", "StatPointNoneSpent");
        OpenDialog("MessageBoxTalentTechTree");
        Refuses("Head/ButtonReset", "NoTalentLearned");
        Tap("Talents/HeavyShield");
        Refuses("Talents/HeavyShield", "NoReachFront");
        OpenDialog("MessageBoxFriendList");
        Refuses("Box/FuelForAll", "FriendFuelSendNoOneAvailable");

        Open("Mail");
        Refuses("Mails/DeleteAll", "NoSpecifiedMail");

        Open("Item");
        WorldCopy.ExpectSame(before, WorldCopy.Take());
        game.ExpectServerToAgree();

        void Brief(int mission)
        {
            Open("Chapter1");
            KzMsgBoxBattleInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission });
            game.Rest();
        }

        void OpenDialog(string name)
        {
            Open("Item");
            TavoModalDialogManager.ShowWindow(name);
            Pass(1);
        }

        void ShowPopup(Kz2GenericSource source)
        {
            new UnitPopup(Find("Ships/Slot1").Get<Kz2FleetInUseSlot>(), () => { }, null).Open(source);
            Pass(0.5f);
        }

        void Refuses(string button, string reason, params object[] values)
        {
            TavoPopupTextWindow.HideMsg();
            Tap(button);
            Assert.Equal((button, KzUIUtils.Msg(reason, values)), (button, Notice));
        }
    }
}
