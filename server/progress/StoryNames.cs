using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>The stories that the game can tell, the same in every language.</summary>
sealed class StoryNames
{
    readonly HashSet<string> names =
        [.. MailTexts.Languages.Take(1).SelectMany(language => Resources.Load<XmlNode>($"Data/Lang/{language}/Dialog")?.ChildrenNamed("Stage") ?? [])
            .Select(story => story.Find("name")?.Text ?? "")];

    public bool Has(string name) => names.Contains(name);
}
