using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What has been shown to an account once on this machine.</summary>
[XmlRoot("KzProgressSetting")]
public class KzProgressSetting
{
    const string file = "KzProgressSetting";

    public bool FirstPlay = true;
    public bool GetFirstReward, DriverGiveupMsgShown, TalentTechResetMsgShown, CustomUnitSPResetMsgShown, EndlessDialogShown;
    public bool PartResolveConfirmNormalDisable;

    public static KzProgressSetting instance;

    public static void Load() =>
        instance = TavoXmlSavingFile.Exists(file) ? TavoXmlSavingFile.LoadData<KzProgressSetting>(file, true) : new KzProgressSetting();
    public static void Save() => TavoXmlSavingFile.SaveData(instance, file);
}
