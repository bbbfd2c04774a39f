using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The numbers on the screens are the player's own. One that is off would be believed, and no button would fail.</summary>
public sealed partial class ShownNumbersTests : IDisposable
{
    readonly TestLobby lobby = new();
    readonly List<string> wrong = [];

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void Every_page_tells_players_what_they_have()
    {
        lobby.Change(player =>
        {
            (player.Account.Money, player.Account.Bill) = (12_345, 678);
            (player.Base.Exp, player.Info.Fuel, player.TalentTech) = (100, 41, "5");
            (player.TopUp.Contract1Point, player.TopUp.Contract2Point) = (11, 22);
            player.TopUp.Contract1EndTS = player.TopUp.Contract2EndTS = lobby.Server.Now.AddDays(1);
            player.MissionCounters.Add(new()
            {
                Mission = KzUtils.GetBigMissionId(KzGameMode.Mission, 0, 4), Time = lobby.Server.Now, Count = 3,
            });
        });
        Read("World", ("Narrow/Mask/Money", "12.34K"), ("Narrow/Mask/Bill", "678"), ("Narrow/Mask/Fuel", "41/80"), ("Player/Vip", "VIP 4"));
        Read("Base", ("LevelPlate/Level", "Level 30"), ("LevelPlate/Progress", "100/252"), ("Mask/EndlessWinPoint", "1200"));
        Read("Item", ("FuelBox/Count", "You have 90"), ("StarCore/Count", "You have 12"), ("Wide/Mask/FuelBox", "90"));
        Read("Quest", ("MissionQuest/Progress", "1/1"), ("MissionQuest/Rewards", "3200"), ("NormalList", " 0/"));
        Read("Shop", ("Main.Chest_Part/Price", "800"), ("Main.Chest_Part_Ten/Price", "7,200"), ("Main.Chest_EpicPart/State", "You have 4"));
        Read("Mail", ("Mails/Count", "1 new"), ("MailRow/Expiry", "in 29 days"));

        var nextVip = Resources.Load<Template>("GUI/Vip/Level").Copy<KzVipLevelPanel>();
        nextVip.Init(5);
        Read("", ("Points/Count", "260/360"));
        Assert.InRange(nextVip.imagePointProgress.FillAmount, 0.1f, 0.9f);
        nextVip.Object.Destroy();

        lobby.Show("Shop", KzShopPage.subWindowName_Contract);
        Read("", ("First/Points", "11/80"), ("Second/Points", "22/160"));

        lobby.Show("FleetInUse");
        KzTalentTechPanel.ShowSubWindow();
        lobby.Rest();
        Read("", ("Head/Left", "25"), ("Head/Total", "30"), ("Head/Price", "50"), ("LightAttackAdd/Text", "5/5"));

        lobby.Show("Chapter1", KzChapterPage.SubLabel_BattleInfo, new BattleEnterInfo { mode = KzGameMode.Mission, id = 4 });
        Read("", ("Box/Limit", "3/10"), ("Box/Sweep", "x6"), ("Box/Start", "6"));
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <param name="page">Empty for what is open.</param>
    void Read(string page, params (string Path, string Text)[] lines)
    {
        if (page != "") lobby.Show(page);
        foreach (var (path, expected) in lines)
        {
            var thing = Scene.Find(path);
            var shown = thing == null ? "nothing" : Tag().Replace(string.Join(" | ", thing.AllBelow<Text>().Select(text => text.Content)), "");
            if (!shown.Contains(expected)) wrong.Add($"{path} shows {shown} in place of {expected}.");
        }
    }

    [GeneratedRegex("<.*?>")] private static partial Regex Tag();
}
