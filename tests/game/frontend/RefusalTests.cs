using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Game;

public sealed class RefusalTests : Dockyard
{
    /// <summary>Whoever has mistyped their new password could never sign in again.</summary>
    [Theory]
    [InlineData("mia", "secret", "secret", "EMailInputInvalid")]
    [InlineData("mia@lamps.example", "short", "short", "PasswordIsShort")]
    [InlineData("mia@lamps.example", "secret", "secrte", "PasswordConfirmDismatch")]
    public void A_new_account_is_not_made_with_a_mistake(string email, string password, string again, string reason)
    {
        var dialog = KzMsgBoxUserRegister.ShowWindow(newOrGuest: false).Get<KzMsgBoxUserRegister>();
        Pass(1);
        (dialog.inputPhoneNumber.Content, dialog.inputEmail.Content) = ("555010203", email);
        (dialog.inputPassword.Content, dialog.inputPasswordConfirm.Content) = (password, again);
        Tap("Box/Send");
        Assert.Equal(TavoLocalization.GetUI("UserErrorMsg", reason), Notice);
        Assert.False(DataUser.instance.isRegister);
    }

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
            player.Parts.Find(part => part.Id == player.CustomUnits[0].RootId)!.Level = 1;    // which has earned no stat points yet
            player.Items.Find(item => item.Id == InfoPlayerItem.Get("DriverSlotKey").id)!.Amount = 0;
            player.Account.Money = 0;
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
        Tap("Ships/Slot3");
        Refuses("Operations/LevelUp", "NoEnoughMoney");
        Tap("Ships/Slot2");
        Refuses("Operations/LevelUp", "BaseLevelLimit");
        Tap("Operations/DriverUp");
        Pass(1);
        Refuses("Slots/Slot3", "LevelRequireNoEnough");

        Open("UnitEditor", 1);
        Refuses("ResetPoints", "StatPointNoneSpent");
        Refuses("Stats/0/Button", "StatPointNoLeft");
        OpenDialog("MessageBoxTalentTechTree");
        Refuses("Head/ButtonReset", "NoTalentLearned");
        Tap("Talents/HeavyShield");
        Refuses("Talents/HeavyShield", "NoReachFront");
        KzWorldData.talentTech.techPointLeft = 0;
        Tap("Talents/LightAttackAdd");
        Refuses("Talents/LightAttackAdd", "NoEnoughTalentTechPoint");
        KzWorldData.talentTech.Check(KzWorldData.playerBase);
        OpenDialog("MessageBoxFriendList");
        Refuses("Box/FuelForAll", "FriendFuelSendNoOneAvailable");

        Open("Mail");
        Refuses("Mails/DeleteAll", "NoSpecifiedMail");

        Open("Item");
        Refuses("DriverSlotKey/Use", "AmountNoEnough", TavoLocalization.Get("PlayerItem", "DriverSlotKey"));

        LeadTo(QuestType.MissionBattleWin, Veteran.Missions + 2);
        Refuses("ButtonGo", "QuestTargetIsLocked");

        // There is no room for another friend or part, fleets sail later, and battles cost more than anybody has.
        (ConfigMisc._.FreindCountBase.value, ConfigMisc._.PartCapacityBase.value, ConfigMisc._.CruiseModeOpenLevelCondition.value) = (0, 0, 40);
        ConfigMisc._.BattleFastFightTokenCost.value = 1000;
        Brief(1);
        Refuses("Box/Sweep", "AmountNoEnough", TavoLocalization.Get("PlayerItem", "FastFightToken"));
        Refuses("Box/Start", "PartCapacityLimit");
        ConfigMisc._.BattleFuelCost.value = 1000;
        Brief(1);
        Refuses("Box/Start", "NoEnoughFuel");
        LeadTo(QuestType.CruiseNormalWin);
        Refuses("ButtonGo", "QuestTargetIsLocked2", 40);
        OpenDialog("MessageBoxFriendAdd");
        Refuses("Box/Ask", "FriendMaxCountLimit");
        Open("Mail");
        Tap(Find("Mails").GetBelow<MailGridPanel>().Object);
        Refuses("Box/Claim", "PartCapacityLimit");
        ConfigMisc.Init();

        Open("Item");
        WorldCopy.ExpectSame(before, WorldCopy.Take());
        game.ExpectServerToAgree();

        void Brief(int mission)
        {
            Open("Chapter1");
            KzMsgBoxBattleInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission });
            game.Rest();
        }

        void LeadTo(QuestType type, int mission = 1)
        {
            Open("Quest");
            var list = game.Page.Object.GetBelow<QuestNormalListPanel>();
            list.nodeList.GetBelow<QuestInfoPanel>().Show(
                new DataRandomQuest { progress = 0, info = new InfoQuest { quest = type, missionId = mission, diffcult = 1, count = 1, rewards = [] } }, list);
            Pass(0.1f);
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
