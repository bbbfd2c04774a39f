using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Stories and tutorials that are shown only once, whatever machine the player uses.</summary>
public class DataUserState : IPulledData
{
    public const string dataTarget = "userState";

    // Names that, noted as tutorials, end all tutorials or the main one.
    const string all = "_All", mainFinished = "_TMF";

    public readonly HashSet<string> dialog = [], tutorial = [];
    public bool tutorialMainFinish, init;

    public void FillData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataUserState.FillData", section =>
    {
        Fill(dialog, section.Find("dialog"));
        Fill(tutorial, section.Find("tutorial"));
        init = true;
        if (tutorial.Contains(all) || tutorial.Contains(mainFinished)) tutorialMainFinish = true;
    });

    static void Fill(HashSet<string> names, Json list)
    {
        names.Clear();
        if (list != null) foreach (var name in list) names.Add(name.Text);
    }

    public bool AS_DialogAdd(string name, Json req)
    {
        if (Add(dialog, name, "dialogAdd", req)) return true;
        TavoLog.Error("DataUserState.AS_DialogAdd:same name item exists");
        return false;
    }

    public bool AS_TutorialAdd(string name, Json req) => Add(tutorial, name, "tutorialAdd", req);

    static bool Add(HashSet<string> names, string name, string record, Json req)
    {
        var count = names.Count;
        if (!names.Add(name)) return false;
        req.Add(record, new Json { { "id", count }, { "name", name } });
        return true;
    }

    public bool HasTutorial(string name, bool tutorialMainOnly) =>
        tutorialMainOnly && tutorialMainFinish || tutorial.Contains(all) || tutorial.Contains(name);
}
