using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>New players find gifts in their mail when they reach certain levels. The state counts those that were asked for.</summary>
public class DtrlPlayerStateNewMailGift
{
    public const string stateName = "NewUserMailGift";
    const int lastLevel = 20;

    public static int curLevel => KzWorldData.states.GetInt(stateName);

    /// <param name="tier">How many gifts were asked for.</param>
    public static bool IsDue(int tier, int playerLevel) =>
        tier <= ConfigMisc._.NewUserMailGiftMaxLevel && playerLevel <= lastLevel && playerLevel >= InfoNewUserGift.Get(tier)?.level;

    public TavoRequest Require() => IsDue(curLevel, KzWorldData.playerBase.level) ? DataAPI.NewUserMailGift_Require(this) : null;

    public void AS_SetState(Json reqData)
    {
        if (curLevel <= ConfigMisc._.NewUserMailGiftMaxLevel)
            KzWorldData.states.AS_SetValue(new PlayerStateValueSet(stateName) { setInt = true, valueInt = curLevel + 1 }, reqData);
    }
}
