using Lampwarden.Desktop;
using Lampwarden.Engine;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Help);
    return 2;
}
if (options.Data != null) DataFolder.Path = options.Data;
if (!Window.Open("Lampwarden", options.Size))
{
    Console.Error.WriteLine("Lampwarden found no screen to open its window on.");
    return 1;
}
if (options.Scene != null) Scene.Load(options.Scene);
Window.Run();
return 0;
