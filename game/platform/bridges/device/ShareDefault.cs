using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The system's share dialog. It does not tell how it ended. No channel names it at present.</summary>
public class ShareDefault : ITavoShare
{
    public string javaClassname = NativeCalls.utilityClass;

    public void Init(TavoChlCfg cfg, TavoShareInitParams initParams) =>
        javaClassname = cfg.shareParams.GetValueOrDefault("javaClassname", javaClassname);
    public void Free() { }

    public void Open(string title, string content, string url, string imagePath)
    {
        const string failure = "ShareAndroidDefault - Open fail: ";
        TavoDebug.Log("ShareAndroidDefault - Open");
        var text = $"{content}\n{url}";
        if (string.IsNullOrEmpty(imagePath)) NativeCalls.Try(failure, javaClassname, "openSystemShareDialog", title, text);
        else NativeCalls.Try(failure, javaClassname, "openSystemShareDialogWithImagePath", title, text, imagePath);
    }
}
