using System.Globalization;
using Lampwarden.Tools;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
try
{
    switch (args)
    {
        case ["content"]: return All(() => Make("art", () => Art.Run(density: 1)), () => Make("sound", Sounds.Run), () => Rules.Run("."));
        case ["art"]: return Make("art", () => Art.Run(density: 1));
        case ["art", var density]: return Make("art", () => Art.Run(float.Parse(density)));
        case ["sound"]: return Make("sound", Sounds.Run);
        case ["hear", var name, var file]: return Sounds.Hear(name, file);
        case ["hear", var name, var file, var voice]: return Sounds.Hear(name, file, voice);
        case ["rules"]: return Rules.Run(".");
        case ["sheet", var name, var file, .. var wishes]: return Sheet.Run(name, file, new Step($"sheet {string.Join(' ', wishes)}", "sheet"));
        case ["pack", var platform]: return Packer.Run(platform);
        default:
            Console.Error.WriteLine("""
                content                  makes all that the game needs: art, sound and rules
                art [DENSITY]            paints what has changed into build/made/art
                sound                    makes the sounds and music that have changed into build/sound
                hear NAME OUT [VOICE]    writes a sound or piece of music, or one voice of it, as .wav
                rules                    writes the tables that follow from content/Rules into build/made/Data
                sheet NAME OUT [zoom=2]  shows pictures by a part of their name
                pack PLATFORM            makes signed bundles of all content: Linux, Win, Mac, Android
                """);
            return 2;
    }
}
catch (RecipeError error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

// The content check names these mistakes together with all others.
static int Make(string what, Func<int> make)
{
    var list = $"build/made/{what}.mistakes";
    Directory.CreateDirectory(Path.GetDirectoryName(list)!);
    File.Delete(list);
    try { return make(); }
    catch (RecipeError error)
    {
        File.WriteAllText(list, error.Message);
        throw;
    }
}

// A mistake in one kind must not hide those in the others.
static int All(params Func<int>[] kinds)
{
    var status = 0;
    foreach (var make in kinds)
    {
        try { status |= make(); }
        catch (RecipeError error)
        {
            Console.Error.WriteLine(error.Message);
            status = 1;
        }
    }
    return status;
}
