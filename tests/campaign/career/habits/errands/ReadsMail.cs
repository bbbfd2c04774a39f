using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Asks for what the VIP level has earned, and empties the mailbox.</summary>
sealed class ReadsMail(Lobby lobby) : Habit
{
    public override bool Act()
    {
        var (vip, mails) = (KzWorldData.topUp, KzWorldData.mails);
        lobby.Await(vip.Pull());
        for (var level = 1; level <= vip.vipLevel; level++)
            if (!vip.vipLevelRewardClaim[level]) return Sent(DataAPI.TopUp_VipLevelRewardClaim(level));

        lobby.Await(mails.DTRL_MailGet());
        if (mails.HasCanClaim() && Room.ForParts(mails.unclaimedPartCount, out _)) return Sent(DataAPI.Mail_ClaimAll());
        return mails.HasCanDelete() && Sent(DataAPI.Mail_DeleteAll());
    }
}
