using Lampwarden.Framework;

namespace Lampwarden.Game;

// Where a player stands, for quests and drops that should suit them. Of the three missions of a planet only one is looked at.
public partial class DataMissionPass
{
    /// <summary>The first planet with fewer than three stars. Where the player has not been at all, the search ends.</summary>
    public bool GetFirstNo3Star(out int diffcult, out int missionId)
    {
        for (diffcult = 0; diffcult < diffcultNames.Length; diffcult++)
        {
            for (missionId = MissionNumbers.perPlanet; missionId < KzMissionDefine.misssionLength; missionId += MissionNumbers.perPlanet)
            {
                var stars = Stars(diffcult)[missionId];
                if (stars is 1 or 2) return true;
                if (stars >= 1) continue;
                missionId = 1;
                return false;
            }
        }
        diffcult = diffcultNames.Length - 1;
        missionId = 1;
        return false;
    }

    /// <summary>
    /// Two missions near the last one of the planet that the player has reached: one that lies rangeEnd missions before it, and a random one
    /// that lies rangeEnd to rangeStart before it. The difficulties follow one another like chapters.
    /// </summary>
    /// <returns>False when everything is passed.</returns>
    public bool GetMaxPass(out int diffcult, out int missionId, out int diffcultRandom, out int missionIdRandom, int rangeStart, int rangeEnd)
    {
        diffcult = missionId = diffcultRandom = missionIdRandom = 0;
        var count = KzMissionDefine.misssionCount;

        var place = MissionNumbers.perPlanet;
        while (place < count * 3 && Stars(place / count)[place % count + 1] >= 1) place += MissionNumbers.perPlanet;
        if (place >= count * 3) return false;

        var from = Math.Max(1, place - 1 - rangeStart);
        var to = Math.Max(1, place - 1 - rangeEnd);
        (diffcultRandom, missionIdRandom) = At(TavoRandom.Range(from, to + 1));
        (diffcult, missionId) = At(to);
        return true;

        (int Diffcult, int Mission) At(int position) => (position / count, position % count + 1);
    }
}
