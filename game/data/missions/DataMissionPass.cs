using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The stars of every mission at every difficulty: -1 closed, 0 open, else passed.</summary>
public partial class DataMissionPass : IPulledData
{
    public const string dataTarget = "missionPass";

    const int places = 361;

    /// <summary>Passing this mission opens the hard mode.</summary>
    public const int opensNextDiffcult = 40;

    // Each difficulty travels as three texts, one character a mission.
    static readonly string[] diffcultNames = ["normal", "hard", "crazy"];
    static readonly Range[] textRanges = [0..121, 121..241, 241..361];
    const char closed = '#';

    // The stars by mission id, which begins at 1.
    public readonly int[] normal = Closed(), hard = Closed(), crazy = Closed();
    public readonly Dictionary<string, string> dataFields = [];
    public bool init;

    static int[] Closed()
    {
        var stars = new int[places];
        Array.Fill(stars, -1);
        return stars;
    }

    static int OrShown(int diffcult) => diffcult < 0 ? KzSetting.diffcultShown : diffcult;

    /// <param name="diffcult">-1 for the one that the world map shows.</param>
    int[] Stars(int diffcult) => OrShown(diffcult) switch { 0 => normal, 1 => hard, _ => crazy };

    // ---- texts ----

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataMissionPass.FillDataFromRsp", section =>
    {
        dataFields.Clear();
        foreach (var name in diffcultNames)
            for (var text = 1; text <= textRanges.Length; text++) dataFields[name + text] = section[name + text].Text;
        for (var diffcult = 0; diffcult < diffcultNames.Length; diffcult++)
            for (var text = 0; text < textRanges.Length; text++)
                Unpack(dataFields[diffcultNames[diffcult] + (text + 1)], Stars(diffcult).AsSpan(textRanges[text]));
        init = true;
    });

    static void Unpack(string text, Span<int> stars)
    {
        for (var i = 0; i < stars.Length; i++) stars[i] = i >= text.Length || text[i] == closed ? -1 : int.Parse(text.AsSpan(i, 1));
    }

    static string Pack(ReadOnlySpan<int> stars)
    {
        var text = new char[stars.Length];
        for (var i = 0; i < text.Length; i++) text[i] = stars[i] < 0 ? closed : stars[i].ToString()[0];
        return new string(text);
    }

    // ---- changes ----

    /// <summary>After every passed mission the next one is open, and the first one always is.</summary>
    public void Check()
    {
        foreach (var stars in new[] { normal, hard, crazy })
            for (var i = 0; i + 1 < Math.Min(places, KzMissionDefine.misssionLength); i++)
                if (stars[i] > 0 && stars[i + 1] < 0) stars[i + 1] = 0;
        if (normal[1] < 0) normal[1] = 0;
        if (normal[opensNextDiffcult] > 0 && hard[1] < 0) hard[1] = 0;
    }

    public bool AS_SetStar(int id, int diffcult, int starNew, Json reqData)
    {
        if (id is < 1 or >= places) return false;
        var stars = Stars(diffcult);
        if (stars[id] >= starNew) return true;
        var text = Array.FindIndex(textRanges, range => id < range.End.Value);
        var key = diffcultNames[Math.Min(OrShown(diffcult), 2)] + (text + 1);
        var old = dataFields.GetValueOrDefault(key, "");
        stars[id] = starNew;
        Check();
        dataFields[key] = Pack(stars.AsSpan(textRanges[text]));
        reqData["missionPassStar"] = new Json { { "diffcult", key }, { "old", old }, { "value", dataFields[key] } };
        return true;
    }

    // ---- questions ----

    public bool IsPass(int id, int diffcult) => GetStarCount(id, diffcult) > 0;
    public bool IsPassNormal(int id) => IsPass(id, 0);
    public bool IsOpen(int id, int diffcult) => id is >= 0 and < places && Stars(diffcult)[id] >= 0;
    public int GetStarCount(int id, int diffcult) => id == 0 ? 0 : id is > 0 and < places ? Stars(diffcult)[id] : -1;

    public bool GetNextMission(ref int missionId) => Next(ref missionId, KzMissionDefine.misssionLength);

    internal static bool Next(ref int missionId, int length)
    {
        if (missionId + 1 >= length) return false;
        missionId++;
        return true;
    }

    /// <summary>The chapter up to which the missions are passed without a gap.</summary>
    public int GetChapter()
    {
        var passed = 0;
        while (passed + 1 < KzMissionDefine.misssionLength && IsPass(passed + 1, -1)) passed++;
        return MissionNumbers.ChapterOf(passed);
    }
}
