using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Who the player is: face, name, level and rank. It stands in the account bar and on the base.</summary>
public class KzBaseLevelPanel : Component
{
    const float levelUpTime = 0.1f;

    public Text textLevel, textProgress, textUserName, textVipLevel;
    public Image imageProgress, imageAvator;
    public SceneObject goVipEffect;
    public Button buttonVip, buttonUserInfo, buttonChangeAvatar;

    readonly TavoGradientNumber _gnRate = new(0, 1, 0.5f), _gnProgress = new(0, 500, 0.5f);
    int curLevel, shownExp, shownVipLevel = -1;
    string shownAvatar;
    bool inLevelUp;

    static DataPlayerBase player => KzWorldData.playerBase;

    protected override void Created()
    {
        Bind(buttonVip, "Vip", () => KzLobbyMain.pageManager.Show("Vip"));
        Bind(buttonUserInfo, "UserInfo", KzMsgBoxUserInfo.ShowWindow);
        buttonChangeAvatar.Click += OnClickChangeAvatar;
    }

    void Bind(Button button, string window, Action open) => button.Click += () =>
    {
        if (GlobalTutorial.TestWindowDisable(window, Object.Rect)) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        open();
    };

    public void OnClickChangeAvatar()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoModalDialogManager.ShowWindow(KzChangeAvatarMainPanel.windowName).Get<KzChangeAvatarMainPanel>().Show(ShowPerson);
    }

    protected override void Frame()
    {
        if (!GameClient.isLoginOK) return;
        ShowPerson();
        if (curLevel != player.level) ShowNewLevel();
        else if (!inLevelUp) RunExperience();
    }

    void ShowPerson()
    {
        textUserName.Content = KzWorldData.user.nickName;
        if (shownAvatar != KzWorldData.user.avatar) imageAvator.Sprite = KzUIUtils.LoadUserAvaterIcon(shownAvatar = KzWorldData.user.avatar);
        if (shownVipLevel == KzWorldData.topUp.vipLevel) return;
        shownVipLevel = KzWorldData.topUp.vipLevel;
        textVipLevel.Content = TavoLocalization.FormatUIType("Base", "VipLevel", shownVipLevel);
        goVipEffect.IsOn = shownVipLevel > 0;
    }

    // At a new level the experience bar runs full and begins again.
    void ShowNewLevel()
    {
        var isFirstLook = curLevel == 0;
        curLevel = player.level;
        textLevel.Content = TavoLocalization.Format("LevelText", curLevel);
        if (isFirstLook)
        {
            Rest();
            return;
        }
        inLevelUp = true;
        textProgress.Content = "";
        new TweenSequence().Then(imageProgress.FillTo(1, levelUpTime))
            .Then(Tween.Number(0, player.GetExpLevelUpRate(), levelUpTime, fill => imageProgress.FillAmount = fill))
            .OnRealTime().Tag(this).OnDone(Rest);
    }

    void Rest()
    {
        inLevelUp = false;
        textProgress.Content = player.GetExpLevelUpText();
        _gnRate.Init(imageProgress.FillAmount = player.GetExpLevelUpRate());
        _gnProgress.Init(shownExp = player.exp);
    }

    void RunExperience()
    {
        _gnRate.Set(player.GetExpLevelUpRate());
        _gnProgress.Set(player.exp);
        imageProgress.FillAmount = _gnRate.Get();
        if (shownExp != (int)_gnProgress.Get()) textProgress.Content = $"{shownExp = (int)_gnProgress.Get()}/{player.GetLevelUpExpRequireText()}";
        _gnRate.Update(Clock.RealDelta);
        _gnProgress.Update(Clock.RealDelta);
    }
}
