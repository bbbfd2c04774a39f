using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum UserLoginMode { Normal, UserAgent, SocialPlatform }

/// <summary>Who plays on this machine, and how they sign in. Outlasts the program.</summary>
public class DataUser
{
    /// <summary>See <see cref="AccountPerServer"/>.</summary>
    public static string filename = "User";

    public static DataUser instance;

    public string id = "";
    [XmlIgnore] public string loginToken = "";
    public UserLoginMode loginMode = UserLoginMode.Normal;
    [XmlIgnore] public string password = "";
    public string socialPlatformType = "";
    public string socialPlatformId = "";
    public string userAgentId = "";
    public string userAgentPlatformName = "";
    public string userAgentLoginData = "";
    public string serverId = "101";
    public bool socialPlatformBind;
    public string socialPlatformBindUserId = "";
    public string phoneNumber = "";
    public string email = "";
    public bool isRegister;

    // In the file the two secrets are locked.
    [XmlElement("loginToken")] public string lockedLoginToken { get => Vault.Lock(loginToken); set => loginToken = Vault.Unlock(value); }
    [XmlElement("password")] public string lockedPassword { get => Vault.Lock(password); set => password = Vault.Unlock(value); }

    public bool useSocialPlatformLogin => loginMode == UserLoginMode.SocialPlatform;
    public bool useUserAgentLogin => loginMode == UserLoginMode.UserAgent;
    public bool isSocialPlatformBind => socialPlatformBind;
    public bool isGuest => !isRegisterOrBind;
    public bool isRegisterOrBind => useUserAgentLogin || isRegister || socialPlatformBind;

    public static void LoadLocalData() => instance = Load();
    public static DataUser Load() => TavoXmlFile.Exists(filename) ? TavoXmlFile.LoadData<DataUser>(filename, true) : new DataUser();
    public void Save() => TavoXmlFile.SaveData(this, filename);

    /// <summary>Forgets the account and all that it has saved here.</summary>
    public void DeleteLocalData()
    {
        try
        {
            // An id that could lead out of the saves is refused here: it has come from outside.
            TavoSavingFile.SetSaveSlot(id);
            if (id != "") Directory.Delete(TavoSavingFile.savePath, true);
        }
        catch (Exception error) when (error is ArgumentException or IOException) { TavoLog.Warning(error.Message); }
        ForgetAccount();
    }

    /// <summary>Signs out. A guest's account ends with that: nobody could come back to it.</summary>
    public void SignOutClear()
    {
        if (isGuest) UserServer.RemoveGuest();
        ForgetAccount();
    }

    /// <summary>The account is not signed in here any more; its saves stay.</summary>
    public void ForgetAccount()
    {
        TavoXmlFile.Delete(filename);
        id = "";
        TavoSavingFile.SetSaveSlot("");
    }
}

/// <summary>What the game server has said at the login. Lives as long as the program runs.</summary>
public class DataUserAuth
{
    public string token = "";
    public string nickName = "";
    public string avatar = "";
    public int nickNameModifyCount;

    public void Rsp_Login(Json dataRsp)
    {
        token = dataRsp["token"].Text;
        nickName = dataRsp["nickName"].Text;
        avatar = dataRsp["avatar"].Text;
        nickNameModifyCount = TavoJSONObjectReader.ReadInt(dataRsp, "nickNameModifyCount", 0);
    }
}
