using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player chooses a face.</summary>
public class KzChangeAvatarMainPanel : Component
{
    public const string windowName = "MessageBoxChangeAvatar";

    /// <summary>The name of the face whose frame is lit.</summary>
    public static string avatarSelect = "";

    public ToggleGroup avatarList;
    public Template avatarTemplate;
    public Button buttonOK;

    Action onAvatarChange;

    static string current => KzWorldData.user.avatar;

    protected override void Created()
    {
        buttonOK.Click += OnClickButtonOK;
        foreach (var avatar in ConfigUserAvatar._.avatars) avatarTemplate.Copy<KzAvatarFrame>(avatarList.Object).Show(avatar.name, avatarList);
    }

    public void Show(Action onAvatarChange)
    {
        this.onAvatarChange = onAvatarChange;
        avatarSelect = current == "" ? "Default" : current;
        if (avatarList.Object.Find(avatarSelect) is { } frame) frame.Get<KzAvatarFrame>().avatarIsOn.IsOn = true;
    }

    public void OnClickButtonOK()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (avatarSelect == current)
        {
            Close();
            return;
        }
        var request = UserAPI.AvatarModify(avatarSelect);
        FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
        request.AddRspSucc(_ =>
        {
            onAvatarChange?.Invoke();
            Close();
        });
    }

    static void Close() => TavoModalDialogManager.ExitWindow(windowName, ModalDialogExitCode.Ok);
}

/// <summary>One face to choose; its object is named after it.</summary>
public class KzAvatarFrame : Component
{
    public Image avatarIcon;
    public Toggle avatarIsOn;

    protected override void Created() => avatarIsOn.ValueChanged += isOn =>
    {
        if (!isOn || KzChangeAvatarMainPanel.avatarSelect == Name) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzChangeAvatarMainPanel.avatarSelect = Name;
    };

    public void Show(string avatar, ToggleGroup group)
    {
        Object.Name = avatar;
        avatarIcon.Sprite = KzUIUtils.LoadUserAvaterIcon(avatar);
        avatarIsOn.Group = group;
        Object.IsOn = true;
    }
}
