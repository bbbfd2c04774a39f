using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A press of more than two seconds opens the error log. Nothing uses it at present.</summary>
public class TavoErrorLogButton : Component, IPointerDown, IPointerUp
{
    bool startIn;
    float time;

    public void OnPointerDown(PointerEvent data)
    {
        startIn = true;
        time = Clock.Now;
    }

    public void OnPointerUp(PointerEvent data)
    {
        if (startIn && Clock.Now - time > 2) Scene.Load("ErrorLog");
        startIn = false;
    }
}

/// <summary>Shows the end of the file error.log of the data folder.</summary>
[Needs(typeof(Text))]
public class TavoErrorLogShow : Component
{
    const int longest = 20000;

    static string LogFile => DataFolder.File("error.log");

    protected override void Enabled() => Show();

    void Show()
    {
        var text = File.Exists(LogFile) ? File.ReadAllText(LogFile) : "No Error Log";
        Get<Text>().Content = text.Length > longest ? text[^longest..] : text;
    }

    public void Clear()
    {
        File.Delete(LogFile);
        Show();
    }

    public void Return() => Scene.Load("KzMainMenu");
}
