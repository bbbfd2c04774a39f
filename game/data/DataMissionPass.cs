using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The stars of every mission at every difficulty: -1 closed, 0 open, else passed.</summary>
public class DataMissionPass
{
    const int places = 361;

    // By mission; 0 is none.
    public readonly int[] normal = Closed(), hard = Closed(), crazy = Closed();

    static int[] Closed()
    {
        var stars = new int[places];
        Array.Fill(stars, -1);
        return stars;
    }

    /// <param name="diffcult">-1 for the one that the world map shows.</param>
    int[] Stars(int diffcult) => (diffcult < 0 ? KzSetting.diffcultShown : diffcult) switch { 0 => normal, 1 => hard, _ => crazy };

    public bool IsPass(int id, int diffcult) => id is >= 0 and < places && Stars(diffcult)[id] > 0;
    public bool IsPassNormal(int id) => IsPass(id, 0);
    public bool IsOpen(int id, int diffcult) => id is >= 0 and < places && Stars(diffcult)[id] >= 0;
    public int GetStarCount(int id, int diffcult) => id == 0 ? 0 : Stars(diffcult)[id];

    /// <summary>The highest passed mission, counted through all difficulties, and a random one in a range below it.</summary>
    /// <returns>False when everything is passed.</returns>
    public bool GetMaxPass(out int diffcult, out int missionId, out int diffcultRandom, out int missionIdRandom, int rangeStart, int rangeEnd)
    {
        diffcult = missionId = diffcultRandom = missionIdRandom = 0;
        var count = KzMissionDefine.misssionCount;

        // Planets have three missions; the first of a planet that is not passed ends the search.
        var place = 3;
        while (place < count * 3 && Stars(place / count)[place % count + 1] >= 1) place += 3;
        if (place >= count * 3) return false;

        var from = Math.Max(1, place - 1 - rangeStart);
        var to = Math.Max(1, place - 1 - rangeEnd);
        (diffcultRandom, missionIdRandom) = At(TavoRandom.Range(from, to + 1));
        (diffcult, missionId) = At(to);
        return true;

        (int Diffcult, int Mission) At(int position) => (position / count, position % count + 1);
    }
}
