using System.Collections;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the operators have to say: a title and a body, in the player's language if they have written it.</summary>
public static class Announcement
{
    const string separator = "##SPLIT##";
    const int timeout = 2, longestBeginning = 100;

    static string _url = "/";

    /// <summary>The announcement; null before an answer, empty when there is nothing to say.</summary>
    static string _message;

    public static bool isOK => !string.IsNullOrEmpty(_message);

    /// <summary>The announcement's title. A long text without one is cut to its beginning, since this stands on the loading screen.</summary>
    public static string messageShort => Pieces is [var whole] ? BeginningOf(whole.Trim()) : Pieces[0].Trim();

    static string BeginningOf(string text)
    {
        if (text.Length <= longestBeginning) return text;
        var line = text.Split('\n')[0].Trim();
        return line.Length <= longestBeginning ? line : line[..longestBeginning].TrimEnd() + "…";
    }

    /// <summary>The announcement's body; a text without a title is all body.</summary>
    public static string message => Pieces is [_, var body, ..] ? body.Trim() : _message ?? "";

    static string[] Pieces => (_message ?? "").Replace(separator, separator, StringComparison.OrdinalIgnoreCase).Split(separator, 2);

    public static void Init(string url) => _url = url.EndsWith('/') ? url : url + "/";

    /// <summary>Fetches the announcement in the player's language; one for the channel over which the game was delivered comes first.</summary>
    public static IEnumerator Load(Action<string> onLoaded)
    {
        foreach (var url in Addresses())
        {
            var call = new WebCall(url, null, timeout);
            yield return call;
            if (call.isNetworkError)
            {
                _message = null;
                yield break;
            }
            if (call.isHttpError) continue;
            TavoLog.MDebug(nameof(Announcement), $"Rsp[{url}]:{call.text}");
            _message = call.text;
            onLoaded?.Invoke(call.text);
            yield break;
        }
        _message = "";
    }

    static IEnumerable<string> Addresses()
    {
        var languages = TavoLocalization.languageSupports;
        var own = languages.Find(language => language.languageChoice == KzOption.languageChoice);
        foreach (var language in new[] { own, languages[0] }.Distinct())
        {
            if (language == null) continue;
            yield return $"{_url}{TavoAppTool.cfg.chlName}/{language.file}.txt";
            yield return $"{_url}{language.file}.txt";
        }
    }

    /// <summary>The player has not opened this one yet.</summary>
    public static bool HasNew() => isOK && DataAnnouncement.Load().message != _message;

    public static void SaveLocal()
    {
        if (!isOK) return;    // an empty window is no reason to forget what was read
        DataAnnouncement.Load().message = _message;
        DataAnnouncement.Save();
    }
}

/// <summary>The last announcement that the player has opened. It is asked for before anybody has signed in, so all accounts share it.</summary>
public class DataAnnouncement
{
    const string filename = "Anouncement";

    public static DataAnnouncement instance;

    public string message = "";

    public static DataAnnouncement Load() =>
        instance ??= TavoXmlFile.Exists(filename) && TavoXmlFile.LoadData<DataAnnouncement>(filename, false) is { } known
            ? known
            : new DataAnnouncement();

    public static void Save()
    {
        if (instance != null) TavoXmlFile.SaveData(instance, filename);
    }
}
