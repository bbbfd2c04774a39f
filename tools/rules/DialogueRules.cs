using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Makes the game's dialogues from content/Rules/Dialogues.xml, the same for every language but for the texts they name.</summary>
static class DialogueRules
{
    public static IEnumerable<RuleDocument> Write(XmlNode rules, IEnumerable<string> languages)
    {
        var talks = rules.ChildrenNamed("Talk").ToArray();
        var table = new XmlNode("KzDialog");
        foreach (var talk in talks) Stage(table, talk.Word("name"), talk.Word("when"), talk.Word("mission", "-1"), [talk]);
        foreach (var ofMission in talks.Where(t => t.Has("mission")).GroupBy(t => t.Word("mission")))
            Stage(table, "Mission" + ofMission.Key, "WorldMapMissionEnter", ofMission.Key, [.. ofMission]);
        return languages.Select(language => new RuleDocument($"Data/Lang/{language}/Dialog", table, rules));
    }

    static void Stage(XmlNode table, string name, string condition, string mission, XmlNode[] talks)
    {
        var stage = table.New("Stage", ("name", name), ("condition", condition), ("conditionParam", mission));
        var first = talks[0].Words("by")[0];
        foreach (var talk in talks)
        {
            var number = 0;
            foreach (var speaker in talk.Words("by"))
            {
                var line = stage.New("d", ("avatar", speaker == "Nobody" ? "Null" : speaker), ("name", $"@Story.People.{speaker}@"),
                    ("lr", speaker == first ? "true" : "false"));
                line.Text = $"@Story.Dialogue.{talk.Word("name")}{++number}@";
            }
        }
    }
}
