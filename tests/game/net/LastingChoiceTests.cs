using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>What is chosen today holds tomorrow. Until then nobody notices that it was not kept.</summary>
public class LastingChoiceTests
{
    /// <param name="line">It may break before the game tells the server, or while it does.</param>
    [Theory]
    [InlineData("holds")]
    [InlineData("breaks before")]
    [InlineData("breaks under it")]
    public void Whatever_the_player_arranges_the_server_knows_at_the_next_login(string line)
    {
        using var game = LiveGame.BeginAsVeteran();
        game.Change(player =>
        {
            player.CruiseFleets.Add(new() { Id = 1, Level = 1 });
            player.P5v5Fleets[0].Level = 1;
        });
        foreach (var choose in new Action[]
        {
            () => KzWorldData.fleetInUse.SetUnitInUse("Human_Flash", 0),
            () => KzWorldData.fleetInUse.SetCustomUnitInUse(5, 1),
            () => KzWorldData.fleetInUse.SetTurretInUse("Human_TurretMissile"),
            () => KzWorldData.fleetInUse.SetSkillInUse("BasePointAdd"),
            () => KzWorldData.fleetSimpleInUse.LM_SetUnitInUse("Human_Fighter", 1),
            () => KzWorldData.fleetSimpleInUse.LM_SetCustomUnitInUse(3, 1),
            () => KzWorldData.cruiseFleets.Get(1).LM_SetUnitInUse("Human_Fighter", 1),
            () => KzWorldData.cruiseFleets.Get(1).LM_SetCustomUnitInUse(4, 0),
            () => KzWorldData.p5v5Fleets.Get(1).LM_SetCustomUnitInUse(6, 0),
            () => KzWorldData.talentTech.LevelUpTech(KzTalentTechType.LightHpAdd),
        })
        {
            var before = WorldCopy.Take();
            choose();
            var chosen = WorldCopy.Take();
            Assert.NotEqual(before, chosen);
            if (line == "breaks under it") game.Line.BreakAfter(0);
            if (line != "breaks before") KzWorldData.LazyPush();
            if (line != "holds")
            {
                game.Line.Cut();
                LiveGame.Until(() => !GameClient.isLoginOK, "the loss is noticed");
                game.Line.Mend();
                LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
                WorldCopy.ExpectSame(chosen, WorldCopy.Take());
            }
            game.ExpectServerToAgree();
        }
    }

    [Fact]
    public void Whatever_the_player_sets_on_this_machine_holds_at_the_next_start()
    {
        using var lobby = new TestLobby();
        lobby.Change(player =>
        {
            Vip.AddPoints(player, 2000, lobby.Server.Now);
            player.CruiseFleets.Clear();
            player.CruiseFleets.Add(new() { Id = 1, Level = 1, Battles = 5, SailTime = lobby.Server.Now, RefreshTime = lobby.Server.Now });
        });
        var (usual, values) = (Settings(), Fields.Select(ValueOf).ToArray());
        try
        {
            Choose("MessageBoxOption", "Box/Music");
            Assert.True(KzAudioPlayer.instance.bgmSource.Mute);
            Resources.Load<Template>("GUI/MessageBox/MessageBoxOption").Copy().Find("Box/Language").Get<DropDown>().Value = 1;
            Choose("MessageBoxDisplayEffectOption", "Usual/Middle", "Fast/High", "Frames/Middle");
            lobby.Show("Cruise");
            Touch("SeaOrders/Bosses");
            lobby.Show("Chapter1", KzChapterPage.SubLabel_BattleInfo, new BattleEnterInfo { mode = KzGameMode.Mission, id = 4 });
            lobby.StartBattle();
            TavoModalDialogManager.ExitAllWindow();
            lobby.Pass(1);
            foreach (var button in (string[])["ButtonSpeedUp", "ButtonSound", "ButtonHpBar", "ButtonPopText"]) Touch(button);
            lobby.Withdraw();
            KzSetting.SetHardMode(true);

            var chosen = Settings();
            string[] changed = [.. chosen.Except(usual).Select(setting => setting.Split(' ')[0]).Order()];
            Assert.Equal(["_isHard", "battlePlaySpeedBattleKz", "battleShowHpBar", "battleShowPopMode",
                "cruiseBossModeFastFightEnable", "diffcultShown", "displayEffectLevelFastSpeed", "displayEffectLevelNormal", "displayFrameLevel",
                "languageChoice", "missionId", "musicEnable", "soundEnable"], changed);
            KzOption.Load();
            KzSetting.Load();
            Assert.Equal(chosen, Settings());
        }
        finally
        {
            // They would also outlast this test.
            foreach (var (setting, value) in Fields.Zip(values)) setting.FieldType.GetMethod("Set")!.Invoke(setting.GetValue(null), [value]);
        }

        void Choose(string dialog, params string[] controls)
        {
            TavoModalDialogManager.ShowWindow(dialog);
            lobby.Rest();
            foreach (var control in controls) Touch(control);
            TavoModalDialogManager.ExitAllWindow();
            lobby.Rest();
        }

        void Touch(string control)
        {
            lobby.Tap(control, andRest: false);
            lobby.Pass(0.3f);
        }
    }

    static IEnumerable<FieldInfo> Fields => new[] { typeof(KzOption), typeof(KzSetting) }
        .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(setting => setting.FieldType.BaseType is { IsGenericType: true } kind && kind.GetGenericTypeDefinition() == typeof(TavoPerf<>));

    static object ValueOf(FieldInfo field) => field.FieldType.GetProperty("value")!.GetValue(field.GetValue(null));
    static string[] Settings() => [.. Fields.Select(field => $"{field.Name} = {ValueOf(field)}")];
}
