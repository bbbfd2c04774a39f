using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Who the player is: face, name, level. A tap opens his account.</summary>
public class KzPlayerPlate : Component
{
    public Image imageAvatar, imageLevelProgress;
    public Text textNickName, textLevel;

    string avatar;

    protected override void Frame()
    {
        if (!KzWorldData.isDataOK) return;
        textNickName.Content = KzWorldData.user.nickName;
        textLevel.Content = TavoLocalization.Format("LevelText", KzWorldData.playerBase.level);
        imageLevelProgress.FillAmount = KzWorldData.playerBase.GetExpLevelUpRate();
        if (avatar == KzWorldData.user.avatar) return;
        avatar = KzWorldData.user.avatar;
        imageAvatar.Sprite = KzUIUtils.LoadUserAvaterIcon(avatar);
    }

    public void OnClick()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzMsgBoxUserInfo.ShowWindow();
    }
}

/// <summary>The player's balance of one currency.</summary>
public class KzBalance : Component
{
    public AccountType type;
    public Text number;

    protected override void Frame()
    {
        if (KzWorldData.isDataOK) number.Content = new TavoAmount(KzWorldData.account[type]).Abbreviate().ToString();
    }
}
