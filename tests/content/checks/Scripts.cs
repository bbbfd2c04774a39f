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
            foreach (var file in Resources.Roots.SelectMany(Resources.FilesBelow).Where(f => f.Extension == ".lua").DistinctBy(f => f.Path))
            {
                try { lua.DoFile(file.Path["Lua/".Length..]); }
                catch (LuaError error) { failures.Add(error); }
                CheckShips(file, ships, mistakes);
            }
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

    static void CheckShips(ContentFile file, HashSet<string> ships, Mistakes mistakes)
    {
        var lines = System.Text.Encoding.UTF8.GetString(file.ReadBytes()).Split('\n');
        for (var i = 0; i < lines.Length; i++)
            foreach (Match name in ShipName().Matches(lines[i]))
                mistakes.UnlessKnown($"{file.Place}:{i + 1}", "Unit", name.Groups[1].Value, ships);
    }

    [GeneratedRegex("\"((Human|Alien)_\\w+)\"")] private static partial Regex ShipName();
}
