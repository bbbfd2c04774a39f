using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Who the player is: face, name, level. A tap opens his account.</summary>
public class KzPlayerPlate : Component
{
    public Image imageAvatar, imageLevelProgress;
    public Text textNickName, textLevel;

    protected override void Frame()
    {
        if (!GameClient.isLoginOK) return;
        textNickName.Content = KzWorldData.user.nickName;
        textLevel.Content = KzWorldData.playerBase.level.ToString();
    }

    public void OnClick()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzMsgBoxUserInfo.ShowWindow();
    }
}
