using System.Globalization;
using Lampwarden.Tools;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
try
{
    switch (args)
    {
        case ["content"]: return MakeContent(density: 1);
        case ["content", var density]: return MakeContent(float.Parse(density));
        case ["hear", var name, var file]: return Sounds.Hear(name, file);
        case ["hear", var name, var file, var voice]: return Sounds.Hear(name, file, voice);
        case ["sheet", var name, var file, .. var wishes]: return Sheet.Run(name, file, new Step($"sheet {string.Join(' ', wishes)}", "sheet"));
        case ["pack", var platform]: return Packer.Run(platform);
        default:
            Console.Error.WriteLine("""
                content [DENSITY]        makes what has changed of the game's pictures, sounds and tables
                hear NAME OUT [VOICE]    writes a sound or piece of music, or one voice of it, as .wav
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

// A mistake in one kind does not hide those in the others.
static int MakeContent(float density) => Make("art", () => Art.Run(density)) | Make("sound", Sounds.Run) | Rules.Run(".");

static int Make(string what, Func<int> make)
{
    var list = $"build/made/{what}.mistakes";    // the content check names them together with all others
    Directory.CreateDirectory(Path.GetDirectoryName(list)!);
    File.Delete(list);
    try { return make(); }
    catch (RecipeError error)
    {
        Console.Error.WriteLine(error.Message);
        File.WriteAllText(list, error.Message);
        return 1;
    }
}
