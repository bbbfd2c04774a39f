using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Slips as people make them, all at once in a copy of the real content: each is named at its line, and nothing else is.</summary>
public class PlantedMistakesTests
{
    // The file, a pattern for what stands there, and what somebody writes in its place.
    static readonly (string File, string Right, string Wrong)[] slips =
    [
        ("Rules/Units", """(?<=<Ship name="Fighter"[^>]* hp=")\d+""", "-440"),
        ("Rules/Units", """(?<=<Ship name="Cruiser"[^>]* bullet=")\w+""", "Shel_M"),
        ("Rules/Units", """(?<=<Ship name="Tank"[^>]* defence=")\d+""", "thick"),
        ("Rules/Units", """(?<=<Ship name="Frigate"[^>]* weapon=")\w+""", "NormalShoter"),
        ("Rules/Units", """(?<=<Ship name="Bomber" class=")Light""", "Lihgt"),
        ("Rules/Parts", """(?<=<Hull name="MF_Skiff"[^>]* quality=")\d+""", "12"),
        ("Rules/Parts", """<Module name="MN_Hull"[^>]*/>""", "$0$0"),
        ("Rules/Parts", """(?<=<Skill name="MS_MCL"[^>]* skill=")\w+""", "MissileVoley"),
        ("Rules/Parts", """(?<=<Armor name="AP_Iron")""", """ colour="red" """),
        ("Rules/Missions", """(?<=<Mission ships="Fighter )Cruiser(?= Bomber")""", "Kruiser"),
        ("Rules/Missions", """(?<=<Roster ships="Flash )Ranger""", "Rangr"),
        ("Rules/Missions", """(?<=<Space is=")MEEnDust""", "MEEnDusst"),
        ("Rules/Missions", """(?<=<Mission ships="Ranger Flash Tank" by=")Cinders""", "Cidners"),
        ("Rules/Missions", """(?<=<Mission ships="Fighter Shootgun Bomber)(?=")""", " Tank"),
        ("Rules/Missions", """(?<=<Mission ships="Cruiser Frigate Medic".* drop=")part""", "patr"),
        ("Rules/Units", """(?<=<Ship name="Factory" only=")Human""", "Humna"),
        ("Rules/Vip", """(?<=type="PartShopAuto" value="1" valueRemark=")Quality""", "Qualty"),
        ("Rules/Prices", """(?<=name="StarCore" condition=")Special""", "Speical"),
        ("Rules/Settlements", """(?<=path="Data/Init/)KzSettlement""", "KzSetlement"),
        ("Rules/Missions", """(?<=missionsPerExp=")\d+""", "0"),
        ("Rules/Affixes", """(?<=name="Sturdy" on="Hull" char=")\w+""", "HpAddPercnt"),
        ("Rules/Affixes", """(?<=name="Tides"[^>]* values=")[\d ]+""", "2 3"),
        ("Rules/Shops", """(?<=<Reward class="PlayerItem" name=")FuelBox""", "FuelBocks"),
        ("Rules/Shops", """(?<=icon=")FreeChest""", "FreeChets"),
        ("Rules/Shots", """(?<=<Bolt name="Shell_S"[^>]* radius=")[\d.]+""", "-4"),
        ("Data/Config/BattleCalc", """(?<=<ResistanceFactor value=")\d+""", "0"),
        ("Data/Info/Skill/BaseLaser", """(?<=cooldown=")[\d.]+""", "-5"),
        ("Data/Info/Skill/MissileVolley", """(?<=bullet\w*=")\w+""", "Misile"),
        ("Data/Define/TalentTech", """(?<=front=")ClassifyLightUnit""", "ClassifyLite"),
        ("Data/Define/TalentTech", """(?<=type="HeavyHP"[^>]* maxLevel=")\d""", "0"),
        ("Rules/Loot", """(?<=min=")0.3(?=" max="0.6")""", "4"),
        ("Rules/Loot", """(?<=category="Part" prob=")55""", "5500"),
        ("Rules/Loot", """(?<=category="PlayerItem.StarDust" prob="6"><Item prob=")1""", "0"),
        ("Rules/Shops", """(?<=<Product name="Chest_Epic{kind}" showColumn=")Chest""", "Chets"),
        ("Rules/Shops", """(?<=<RecordController name=")RecordCountRecoverChest""", "RecordCountRecoverChset"),
        ("Rules/Dialogues", """(?<=name="Hum" when="BattleBossIn" mission="2" by="Oyle)""", " Quill"),
        ("Rules/Dialogues", """(?<=name="Map" when="WorldMapFirst" by="Quill )Quill""", "Qill"),
        ("Rules/Dialogues", """(?<=name="Wages" when=")BattleWin""", "BatleWin"),
        ("Rules/Missions", """(?<=<Mission ships="Fighter Flash" income="0.35" stars=")TurretLive 3""", "TowerLive 2"),
        ("Rules/Missions", """(?<=stars="EnemyBossKill 1 WinInTime )300""", "3"),
        ("Rules/Qualities", """(?<=name="Superior" color=")\w+""", "4FBF6B"),
        ("Rules/Vip", "(?<=points=\"40 90 )160", "60"),
        ("Data/Config/CLevel", "bottom=\"20\" top=\"101\"", "bottom=\"101\" top=\"20\""),
        ("Data/Config/Cruise", """(?<=battleNormalProb=")30""", "90"),
        ("Data/Define/PartSet", """(?<=name="Choir" totalCount=")4""", "6"),
        ("Data/Define/PartSet", """(?<=<Characteristic name="ShieldRpsAddMaxPercent" count=")4""", "5"),
        ("Data/Define/Driver", """(?<=name="Dodger"[^>]* category=")Speed""", "Sped"),
        ("Data/Define/MajorQuestGrowth", """(?<=speaker=")Quill""", "Qilul"),
        ("Data/Define/DailyQuest", """(?<=quest="AccountUse" target=")Money""", "Mony"),
        ("Data/Define/RandomQuestTemplate", "(?=</RandomQuestTemplateList>)", """<Quest templatetId="99" quest="MissionFirstPass" missionId="1"/>"""),
        ("Data/Define/RandomQuestTemplate", """(?<=templatetId=")8""", "7"),
        ("Data/Define/PlayerItem", """(?<=name="DriverSlotKey" id=")4""", "3"),
        ("Data/Config/Driver", """(?<=type="0" prob=")50""", "52"),
        ("Data/Define/EffectStyle/basic_alien", """(?<=<Explode_Mini value="ExplodeAlien/)Mini""", "Mni"),
        ("Data/Info/Bullet/BigAOEMissile", """(?<=aoeEffect=")AOE_Big""", "AOE_Bgi"),
        ("Data/Info/Skill/BossRestoreHp", """(?<=<UseEffect effect=")Cast""", "Csat"),
        ("Data/Info/Skill/BossFlash", """(?<=<UseAnim anim=")Flare""", "Flrae"),
        ("Data/Info/Bullet/Flamer", """(?<=fireSound=")FireFlame""", "FireFlaem"),
        ("GUI/Account/ServerPanel", """(?<=<IconButton name="News" rect="964 24 96 96" anchor=")TR""", "TX"),
        ("Prefab/Lobby/BossStage", """(?<=<BossShowcase )""", "sign=\"GUI/Interface/Golw\" "),
        ("Lua/GrowthQuestHelpGuide.lua", "TavoUIGuide", "TavoUIGiude"),
        ("Lua/CruiseFleetPVECreate.lua", "(?<=KzUtils.)GetArrayCount", "GetArrayCuont"),
        ("ChannelConfig", "(?<=<BridgeClassName>)AdsMediation", "AdsMediaton"),
        ("Rules/Affixes", "(?<=ilvl=\"1 )25 50", "50 25"),
        ("Rules/Research", """  <Ship name="Carry"/>""", """  <Ship name="MiniFighter"/>$0"""),
        ("Rules/Loot", """(?<=<Item type=")Blueprint(?=" rarity="Elite" min="20" max="30" prob="25")""", "Bleuprint"),
        ("Rules/Shops", """(?<=limitCount=")\d+""", "0"),
        ("Rules/Shots", """(?<=picture="Effect/)Shot(?=/L")""", "Shto"),
        ("Data/Define/TalentTech", """(?<=type="LightDodge"[^>]* maxLevel=")\d""", "12"),
        ("Data/Define/DailyQuest", """(?<=quest="AnyBattleWin" count=")5""", "0"),
        ("Model/Explode/Middle", """(?<=spriteName="Explosion/)Middle""", "Mdidle"),
        ("GUI/Effect/Glow", """(?<=spriteNamePrefix=")Shine""", "Shnie"),
        ("GUI/MessageBox/MessageBoxOK", """(?<=name="OK" rect="235 )\d+""", "9000"),
        ("Rules/Missions", "Tank Tank", "Tnak Tnak"),
        ("Rules/Research", "<Ship name=\"Tank\"", "$0 colour=\"red\""),
        ("Rules/Research", @"\A([\s\S]*)<BaseSkill name=""BaseLaser"".*?/>", "$1"),
        ("Rules/Shops", """(?<=tenfold=")true""", "ture"),
        ("Rules/Shops", """hideWhenBought(?==)""", "hidWhenBought"),
        ("Rules/Shops", """(<Product name="FuelBox"[^>]*>[^>]*)limitCount""", "$1maxCount"),
        ("Rules/Shops", """(?<=name="MF_{hull}" partMode="Random") quality=\S+(?=/>)""", ""),
        ("Rules/Shops", """(<Product name="Money"[^@]*?)<Reward .*?/>""", "$1"),
        ("Rules/Shops", """(?<=<Forge name="Part){quality}""", ""),
        ("Rules/Ships", """(?<=<Gift name="Human_Mini" hull=")MF_Mini""", "MF_Mina"),
        ("Data/Define/PlayerState", @"\A([\s\S]*)EndlessCurrentLevel", "$1EndlessCurentLevel"),
        ("Data/Define/StatGain", @"<StatGainList>([\s\S]*?)<StatGain>[\s\S]*?</StatGain>", "<StatGainList>$1"),
        ("Data/Config/Driver", @"\A([\s\S]*)<Slot value=""50""/>", "$1"),
        ("Data/Config/Driver", """(?<=<InstallSlotCount value=")3""", "4"),
        ("Data/Info/UIGuide", """(?<=<Focus target=")Ask""", "Aksss"),
        ("Data/Info/UIGuide", """(?<=<Pointer name=")Click""", "Clikc"),
    ];

    // What somebody may well mean: a free offer, chances, luck and looks that are switched off, a price that falls.
    static readonly (string File, string Right, string Wrong)[] meant =
    [
        ("Rules/Shops", """(?<=name="Money" showColumn[^@]*?type="Bill" amount=")20""", "0"),
        ("Rules/Loot", """(?<=GoodLuckOpenPartChest point="20" prob="50" step=")1""", "0"),
        ("Rules/Loot", """(?<=name="PlainParts">\s*<Item prob="70" quality="1"/>\s*<Item prob=")25""", "0"),
        ("Rules/Loot", """(?<=<QuestEndlessMoneyBase basic="200" addition=")40""", "-1"),
        ("Rules/Shops", """<Controller name="ForgeController"/>""", ""),
        ("Data/Define/TalentTech", """<Tech id="13".*?/>""", ""),
        ("Data/Define/Driver", """(?<=name=")Skill""", "Whisperer"),
        ("Data/Lang/en/Core", @"(?<=</Loader>\s*<)Skill(>.*</)Skill", "Whisperer$1Whisperer"),
        ("Data/Lang/zh/Core", @"(?<=</Loader>\s*<)Skill(>.*</)Skill", "Whisperer$1Whisperer"),
        ("Rules/Missions", """(?<=<Mission ships="Rogue Frigate Cruiser")""", " by=\"Thren\""),
        ("Data/Info/Bullet/Pellet", """(?<=hitEffect=")Hit" weaponFireEffect="Muzzle""", "NONE\" weaponFireEffect=\""),
        ("GUI/Effect/Sparkles", "(?=</Object>)", """<Object name="Ring"><UIImageMultiSpriteAnim abName="GUI/Icon" spriteNamePrefix="Li"/></Object>"""),
        ("Model/Bullet/AOE", """(?<=spriteSetPath=")Explosion/Large""", ""),
    ];

    [Fact]
    public void All_are_named_in_one_run_at_the_line_to_edit()
    {
        string[] planted, told;
        var real = Path.Combine(Sources.Project, "content");
        using (var copy = new ContentFolder(onTop: true))
        {
            foreach (var folder in new[] { "Rules", "Model/Hull", "Model/Slot", "Data/Lang" })
                Folders.Copy($"{real}/{folder}", $"{copy.Folder}/{folder}");
            planted = [.. slips.Select(slip => Plant(slip, real, copy.Folder))];
            foreach (var edit in meant) Plant(edit, real, copy.Folder);
            new Lampwarden.Tools.Rules(Path.GetDirectoryName(copy.Folder)).Write();

            // The makers of pictures and sounds leave theirs beside the tables.
            copy.WriteBuilt("art.mistakes", "content/Art/Icons/Skills.txt:5  no recipe \"Icon.LayerPlus\".");
            planted = [.. planted, "content/Art/Icons/Skills.txt:5"];
            Resources.Forget();
            told = [.. ContentCheck.Mistakes()];
        }
        Assert.True(Common.InitConfigNow());

        var unnamed = planted.Where(place => !told.Any(line => line.StartsWith(place + "  "))).Select(place => "not named: " + place);
        var astray = told.Where(line => !planted.Any(place => line.StartsWith(place + "  ")));
        Assert.True(!unnamed.Any() && !astray.Any(), string.Join('\n', unnamed.Concat(astray)));
    }

    static string Plant((string File, string Right, string Wrong) slip, string real, string copy)
    {
        var name = Path.HasExtension(slip.File) ? slip.File : slip.File + ".xml";
        var file = Path.Combine(copy, name);
        var text = File.ReadAllText(File.Exists(file) ? file : Path.Combine(real, name));
        var right = new System.Text.RegularExpressions.Regex(slip.Right);
        Assert.Matches(right, text);
        Directory.CreateDirectory(Path.GetDirectoryName(file));
        File.WriteAllText(file, right.Replace(text, slip.Wrong, 1));
        return $"content/{name}:{text[..right.Match(text).Index].Count('\n') + 1}";
    }
}
