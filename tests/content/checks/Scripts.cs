using System.Reflection;
using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Runs every script once, as far as it runs by itself, and looks for the ships that they name.</summary>
static partial class Scripts
{
    public static void Check(Mistakes mistakes)
    {
        var devMode = TavoURConfig.devMode;
        var node = new SceneObject("scripts");
        TavoURConfig.devMode = true;
        try
        {
            var lua = new LuaState(new TavoLuaLoader(), node.Add<TavoLuaManager>());
            var ships = SimpleUnitDefine.Names.Concat(PrefabUnitDefine.GetAllPrefabUnitsName()).ToHashSet();
            var failures = new List<LuaError>();
            var files = Resources.Roots.SelectMany(Resources.FilesBelow).Where(f => f.Extension == ".lua").DistinctBy(f => f.Path).ToList();
            var own = files.SelectMany(file => OwnName().Matches(file.ReadText())).Select(name => name.Groups[1].Value).ToHashSet();
            foreach (var file in files)
            {
                try { lua.DoFile(file.Path["Lua/".Length..]); }
                catch (LuaError error) { failures.Add(error); }
                CheckNames(lua, file, ships, own, mistakes);
            }
            foreach (var (place, item) in XmlReview.Things<InfoPlayerItem>().Where(item => item.Thing.luaUse))
                foreach (var function in new[] { item.name + "_Use", item.name + "_UseCheck" })
                    if (failures.Count == 0 && lua.GetFunction("PlayerItemUse." + function) == null)
                        mistakes.Add(place, $"Lua/PlayerItemUse.lua has no function \"{function}\".");
            foreach (var name in LuaClasses.NamesWithoutClass) mistakes.Add("game/scripting/host/LuaClasses.cs", $"There is no class \"{name}\".");
            // A script that needs a broken one fails with it.
            foreach (var error in failures.Where(f => !failures.Any(cause => cause.Message != f.Message && f.Message.Contains(cause.Message))))
                mistakes.Add("content/" + error.Place, error.Message[(error.Place.Length + 2)..]);
        }
        finally
        {
            node.Destroy();
            TavoURConfig.devMode = devMode;
        }
    }

    // What stands within functions runs only when a player gets there.
    static void CheckNames(LuaState lua, ContentFile file, HashSet<string> ships, HashSet<string> own, Mistakes mistakes)
    {
        var lines = file.ReadText().Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            var place = $"{file.Place}:{i + 1}";
            foreach (Match name in ShipName().Matches(lines[i])) mistakes.UnlessKnown(place, "Unit", name.Groups[1].Value, ships);
            foreach (Match use in ClassUse().Matches(TextOrRemark().Replace(lines[i], "")))
            {
                var (name, member) = (use.Groups[1].Value, use.Groups[2].Value);
                if (own.Contains(name) || lua.GetFunction(name) != null) continue;
                if (!LuaClasses.ByName.TryGetValue(name, out var type)) mistakes.Unknown(place, "Class", name, LuaClasses.ByName.Keys.Concat(own));
                else if (member != "")
                    mistakes.UnlessKnown(place, $"Member of {name}", member, type.GetMembers(all).Select(known => known.Name));
            }
        }
    }

    const BindingFlags all = BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.FlattenHierarchy;

    [GeneratedRegex("\"((Human|Alien)_\\w+)\"")] private static partial Regex ShipName();
    [GeneratedRegex("\"[^\"]*\"|--.*")] private static partial Regex TextOrRemark();

    // Classes of the game and tables of the scripts begin with a capital letter.
    [GeneratedRegex(@"(?<![\w.:])([A-Z]\w*)(?:[.:](\w+)|(?=\())")] private static partial Regex ClassUse();
    [GeneratedRegex(@"(?:\bfunction\s+|^\s*(?:local\s+)?)([A-Z]\w*)\s*[=(]", RegexOptions.Multiline)] private static partial Regex OwnName();
}
