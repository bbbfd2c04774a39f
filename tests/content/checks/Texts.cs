using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Every text is there in every language, with the same icons and places to fill, and all that are made from tables can be made.</summary>
static partial class Texts
{
    /// <summary>The folders of all languages that players can choose; the first choice stands for one of the others.</summary>
    public static string[] languages => [.. TavoLocalization.languageSupports.Skip(1).Select(support => support.file).Distinct()];

    public static void Check(Mistakes mistakes)
    {
        TavoLocalization.InitEnv("", ["Story", "Shop", "Book"], "Data/Lang", "List", "BadWord");
        foreach (var file in Files()) Compare(mistakes, file);
        if (!AreReadable) return;

        foreach (var language in languages)
        {
            TavoLocalization.Load(language);
            TellAll(mistakes, language);
        }
        TavoLocalization.Load(languages[0]);
    }

    /// <summary>While a file is broken or not there, its texts are missing everywhere.</summary>
    public static bool AreReadable => languages.All(language => Files().All(file =>
        Resources.FileOf($"Data/Lang/{language}/{file}", ".xml") is { } source && ContentXml.Read(new Mistakes(), source) != null));

    static IEnumerable<string> Files() => Resources.NamesIn("Data/Lang/" + languages[0], ".xml").Where(name => name != "Dialog");

    // ---- one language against the other ----

    sealed record Entry(XmlNode Node, string Section)
    {
        public string Key => $"{Section}/{Node.Name}";
        public string Marks => string.Join(' ', Mark().Matches(Node.Text).Select(m => m.Value).Distinct().Order(StringComparer.Ordinal));
    }

    static void Compare(Mistakes mistakes, string file)
    {
        var texts = languages.Select(language => Read(mistakes, language, file)).ToArray();
        if (texts.Contains(null)) return;
        for (var i = 0; i < languages.Length; i++)
            for (var other = 0; other < languages.Length; other++)
                // A language without a singular form leaves it out.
                foreach (var (key, entry) in texts[i].Where(t => !t.Value.Section.EndsWith("One")))
                    if (!texts[other].TryGetValue(key, out var theirs)) mistakes.Add(entry.Node.Place,
                        $"{key} has no text in \"{languages[other]}\".");
                    else if (other > i && theirs.Marks != entry.Marks)
                        mistakes.Add(theirs.Node.Place, $"{key} has \"{theirs.Marks}\", but \"{entry.Marks}\" in \"{languages[i]}\".");
    }

    static Dictionary<string, Entry> Read(Mistakes mistakes, string language, string file)
    {
        if (Resources.FileOf($"Data/Lang/{language}/{file}", ".xml") is not { } source)
        {
            mistakes.Add($"content/Data/Lang/{language}/{file}.xml", "This file is missing.");
            return null;
        }
        if (ContentXml.Read(mistakes, source) is not { } texts) return null;
        var found = new Dictionary<string, Entry>();
        foreach (var section in texts.Children)
            foreach (var text in section.Children)
            {
                var entry = new Entry(text, section.Name);
                if (!found.TryAdd(entry.Key, entry)) mistakes.Add(text.Place, $"{entry.Key} stands in line {found[entry.Key].Node.Line} already.");
                foreach (Match icon in Icon().Matches(text.Text))
                    mistakes.UnlessKnown(text.Place, "Icon", icon.Groups[1].Value, ConfigInlineIcon._.Keys);
            }
        return found;
    }

    [GeneratedRegex(@"\{(?!\d:s)[^}]*\}|\[[$#][^\]]*\]|@[^@]*@")] private static partial Regex Mark();
    [GeneratedRegex(@"\[\$(.*?)\]")] private static partial Regex Icon();

    // ---- texts made from tables ----

    static void TellAll(Mistakes mistakes, string language)
    {
        Each<KzMissionList.Mission>(m => m.quest.missionMode != "", mission =>
        {
            TavoLocalization.GetScene("Mission", "M" + mission.id);
            TavoLocalization.GetScene("KzLobby", "M" + mission.id);
            TavoLocalization.GetScene("Mission", mission.quest.missionMode);
            foreach (var kind in mission.eventList.Split(';').Select(line => line.Trim().Split(',')[0]))
                if (kind.StartsWith("MEEn")) TavoLocalization.GetScene("Mission", kind);
            foreach (var goal in new[] { mission.quest.quest1, mission.quest.quest2, mission.quest.quest3 })
                TavoLocalization.FormatType("QuestType", $"{goal}", 1);
            foreach (var end in new[] { mission.quest.loseQuest1, mission.quest.loseQuest2 })
                TavoLocalization.FormatType("LoseQuestType", $"{end}", 1);
        });
        Each<InfoQuest>(_ => true, quest => quest.GetDesc(quest switch
        {
            InfoQuestDaily => "Daily",
            _ when quest.quest > QuestType._CustomUnitPartStart => "Growth",
            _ => "Normal",
        }));
        for (var step = 1; step <= InfoMajorQuestList.GetGrowthCount(); step++)
            foreach (var section in new[] { "GrowthQuestHelp", "GrowthQuestStory" })
                Tell("content", () => TavoLocalization.GetScene(section, "i" + step));
        Each<InfoShopProduct>(p => p.infoPurchaseController.name is "PurchaseChest" or "PurchaseVideoChest", product =>
        {
            foreach (var section in new[] { "Shop", "ShopDesc" }) TavoLocalization.Get(5, section, product.name);
        });
        Each<InfoPrivilege>(_ => true, privilege => _ = privilege.nameText + privilege.descText);
        Each<InfoReward>(r => r.name != "" && r.amount > 0, reward => _ = RewardFactory.Create(reward)?.longDesc);
        foreach (var item in InfoPlayerItem.itemDict.Keys)
            foreach (var section in new[] { "PlayerItem", "PlayerItemDesc" })
                Tell("content/Data/Define/PlayerItem.xml", () => TavoLocalization.Get(section, item));
        foreach (var scenario in Enum.GetValues<KzPirateMode>())
            Tell("content", () => _ = TavoLocalization.GetScene("Mission", $"{scenario}") + TavoLocalization.GetScene("Mission", $"Help{scenario}"));
        foreach (var rank in Enum.GetValues<RankType>())
            Tell("content", () => _ = TavoLocalization.Get("Rank", $"{rank}") + TavoLocalization.FormatType("Rank", rank + "_ScoreText", 1, 2, 3));
        foreach (var mode in Enum.GetValues<KzGameMode>())
            if (mode != KzGameMode._None) Tell("content", () => KzUtils.GetGameModeText(mode, 0, 1));

        void Each<T>(Func<T, bool> counts, Action<T> tell)
        {
            foreach (var (place, thing) in XmlReview.Things<T>())
                if (counts(thing)) Tell(place, () => tell(thing));
        }

        // A text that is missing is a line in the log.
        void Tell(string place, Action tell)
        {
            using var log = new LogWatch();
            tell();
            foreach (var line in log.Lines) mistakes.Add(place, $"In \"{language}\": {line}");
        }
    }
}
