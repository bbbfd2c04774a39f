using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

public class ContentTests
{
    [Fact]
    public void Everything_fits_together() => Assert.Empty(ContentCheck.Mistakes());

    [Fact]
    public void A_mistake_is_named_with_its_place_and_the_nearest_word()
    {
        using (var content = new ContentFolder(onTop: true))
        {
            content.Write("Data/Config/UserAvatar.xml", "<UserAvatar>\n<Avatar name='Dog' group='League'/></UserAvatar>");
            content.Write("Data/Define/MissionMovieDefine.xml", """
                <KzMissionList><Mission id="0"/>
                <Mission id="2"><Turret>Alien_TurretNormel</Turret><Quest quest2="EnemyBossKill"/>
                <Event>MEWaves_Line,Alien_Figther,3,0,no,45,40,3,yes,R; MEWaves_Lime; MEBoss,Alien_Boss1,one,0,1,40,90,2,yes,R; Lua_Nothing</Event>
                </Mission></KzMissionList>
                """);
            content.Write("Data/Config/CLevel.xml", "<CLevel><Mission a='0.35' bb='10'/></CLevel>");
            content.Write("Data/Lang/zh/Book.xml", "<Lang><Default><M1>{0}</M1></Default></Lang>");
            content.Write("Data/Lang/List.txt", "English,English,en,En,\nChineseSimplified,中文,zh,Zh,\nGerman,Deutsch,de,De,");
            content.Write("Data/Lang/de/Book.xml", "<Lang/>");
            content.Write("Lua/PlayerItemUse.lua", "PlayerItemUse = {\nfor");
            content.Write("GUI/MessageBox/MessageBoxOK.xml", "<Object name='MessageBoxOK'><Lable text='UI/Button/OK'/></Object>");
            content.Write("Data/Define/PrefabUnit/Human_S0308.xml",
                "<Unit><Root name='MF_Lance'/>\n<Slot slotName='H7' name='WH_Beam'/><Slot slotName='H1' name='WH_Baem'/></Unit>");
            content.Write("Data/Info/Skill/Haste.xml", "<Skill>\n<Generic class='SkillRogeu'/><Target finder='Nobody'/></Skill>");
            content.Write("Data/Info/Skill/Ranger.xml", """
                <Skill><Generic class="SkillSelfBuff"/><Info buff="AttackUp" textShwo="LightUp"/>
                <AttrBase attackUpPercnt="25" radius="3"/>
                <AttrLevelUp attack="1"/></Skill>
                """);
            content.Write("Data/Info/Skill/SelfMend.xml", "<Skill><Generic class='SkillSelfBuff'/>\n<Info buff='Vampyre'/></Skill>");
            var told = ContentCheck.Mistakes();
            Assert.Empty(new[]
            {
                ("UserAvatar.xml:2", "There is no picture \"GUI/UserAvatar/Dog\"."),
                ("MissionMovieDefine.xml:1", "Missions are found by their place, so their numbers go from 0 without a gap."),
                ("MissionMovieDefine.xml:2", "SimpleUnitDefine \"Alien_TurretNormel\" is unknown. Did you mean \"Alien_TurretNormal\"?"),
                ("MissionMovieDefine.xml:2", "Unit \"Alien_Figther\" is unknown. Did you mean \"Alien_Fighter\"?"),
                ("MissionMovieDefine.xml:2", "Event \"MEWaves_Lime\" is unknown. Did you mean \"MEWaves_Line\"?"),
                ("MissionMovieDefine.xml:2", "\"MEBoss,Alien_Boss1,one,0,1,40,90,2,yes,R\": \"one\" should be of the kind \"counts\"."),
                ("MissionMovieDefine.xml:2", "There is no script for \"Lua_Nothing\"."),
                ("CLevel.xml:1", "\"bb\" of <Mission> is read by nobody. Did you mean \"b\"?"),
                ("zh/Book.xml:1", "Default/M1 has \"{0}\", but \"\" in \"en\"."),
                ("de/Core.xml", "This file is missing."),
                ("PlayerItemUse.lua:2", "unexpected symbol near 'for'"),
                ("MessageBoxOK.xml:1", "Component or control \"Lable\" is unknown. Did you mean \"Label\"?"),
                ("Human_S0308.xml:2", "Slot \"H7\" is unknown. Did you mean \"H1\"?"),
                ("Human_S0308.xml:2", "Part \"WH_Baem\" is unknown. Did you mean \"WH_Beam\"?"),
                ("Haste.xml:2", "Kind of skill \"SkillRogeu\" is unknown. Did you mean \"SkillRogue\"?"),
                ("Haste.xml:2", "Target finder \"Nobody\" is unknown."),
                ("Ranger.xml:1", "\"textShwo\" of <Info> is read by nobody. Did you mean \"textShow\"?"),
                ("Ranger.xml:2", "SkillSelfBuff does not read \"attackUpPercnt\". Did you mean \"attackUpPercent\"?"),
                ("Ranger.xml:2", "SkillSelfBuff does not read \"radius\"."),
                ("Ranger.xml:3", "\"attack\" of <AttrLevelUp> does nothing while <AttrBase> lacks it."),
                ("SelfMend.xml:2", "Buff \"Vampyre\" is unknown. Did you mean \"Vampire\"?"),
                ("en/Book.xml:5", "Default/M2 has no text in \"zh\"."),
            }.Where(expected => !told.Any(line => line.Contains(expected.Item1) && line.EndsWith(expected.Item2))));
        }
    }

    [Fact]
    public void A_ship_that_leaves_research_is_missed_where_players_find_it()
    {
        using var edited = new EditedContent([("Rules/Research", """<Ship name="Medic"/>""", "")]);
        var rows = File.ReadAllLines(Path.Combine(Sources.Project, "content/Rules/Missions.xml"));
        var finds = Array.FindIndex(rows, row => row.Contains("<Finds") && row.Contains(" Medic ")) + 1;
        Assert.Contains($"content/Rules/Missions.xml:{finds}  InfoGenericUnitResearch \"Human_Medic\" is unknown.", ContentCheck.Mistakes());
    }

    [Fact]
    public void All_tables_load_within_a_second()
    {
        // The best of three, and only the work itself: a busy machine makes no table slow.
        Assert.InRange(Enumerable.Range(0, 3).Min(_ => Milliseconds()), 0, 1000);

        static double Milliseconds()
        {
            var workBefore = Environment.CpuUsage.TotalTime;
            Assert.True(Common.InitConfigNow());
            return (Environment.CpuUsage.TotalTime - workBefore).TotalMilliseconds;
        }
    }
}
