using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>While it lives, no VIP level frees a player from videos, and the channel's own bridge shows them.</summary>
public sealed class Adverts : IDisposable
{
    readonly LogWatch log = new();
    readonly ConfigPrivilege.LevelPrivilege level = ConfigPrivilege._.vipLevelPrivileges.First(level => level.privileges.Any(FreesFromVideos));
    readonly InfoPrivilege[] privileges;

    public Adverts()
    {
        privileges = level.privileges;
        level.privileges = Array.FindAll(privileges, privilege => !FreesFromVideos(privilege));
        TavoAppTool.FreeAll();    // the bridge of an earlier test has lost its object in the scene
        TavoAppTool.InitChlCfg();
    }

    public int Watched => log.All.Count(line => line.Contains("AdsMediationMsgReceiver: RewardedVideo OnRewardedVideoAdRewarded"));

    static bool FreesFromVideos(InfoPrivilege privilege) => privilege.type == PrivilegeType.DisableAds;

    public void Dispose()
    {
        level.privileges = privileges;
        log.Dispose();
    }
}
