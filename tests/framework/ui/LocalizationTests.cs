/*
 * Checks how localized texts are loaded, looked up, filled in and shown on labels. The constructor
 * writes a small language folder with English and German and points the static TavoLocalization at
 * it; a test may change the files and then calls LoadFromResources, which reads them. Lookups go
 * by file, category and name, and a text that is nowhere shows as "%file-category-name%". Since
 * the localization is shared by all tests, Dispose has to put the game's own languages back.
 */
using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Framework.TavoLocalization;

namespace Lampwarden.Tests.Framework;

public sealed class LocalizationTests : IDisposable
{
    sealed class Icons : ITavoConfigInlineIcon
    {
        /// <summary>
        /// An empty answer means that there is no such icon, and the placeholder then stays in the
        /// text.
        /// </summary>
        public string GetIconText(string name) => name == "Fuel" ? "[#Fuel]" : "";
    }

    readonly ContentFolder content = new();
    readonly LogWatch log = new();
    readonly SceneObject scene = new("scene");

    public LocalizationTests()
    {
        // The columns hold the SystemLanguage, the name shown for it, the folder, the short name
        // used by labels and fonts, and the words for following the device. Empty lines and lines
        // with # are skipped.
        content.Write("Data/Lang/List.txt", """
            # A language for each line

            English,English,en,En,Device (English)
            German,Deutsch,de,De,Gerät (Deutsch)
            """);
        // Hull and Later stand after the text that refers to them, so those references must fail.
        // off="yes" makes Hidden count as missing.
        Write("en", "Common", """
            <Default><Wing>wing</Wing><Second>{0} s</Second><Both>left @Wing@, @Ship.Hull@, @Later@</Both><Later>later</Later></Default>
            <Ship><Hull>hull</Hull><Hidden off="yes">x</Hidden></Ship>
            """);
        // Faults are put in on purpose: rich="maybe" and a reference into a file that does not
        // exist. Lobby and Title2 come twice, to show that categories are joined and a later text
        // replaces an earlier one.
        Write("en", "UI", """
            <Default><OK>fine</OK></Default>
            <Lobby rich="true"><Title> [b]Lobby[/b][n][c=#FF0000]red[/c][s=40]big[/s] </Title><Fuel>[$Fuel] and [$Nothing]</Fuel></Lobby>
            <Lobby rich="maybe"><Title2 hyper="true">[cq2]rare[/cq]</Title2><Lines lineTrim="true">
                one
                two</Lines><Broken>@Attic.Ship.Hull@</Broken><Title2 hyper="true">[ck]rarer[/ck]</Title2></Lobby>
            """);
        Write("de", "UI", "<Lobby><Title>Halle</Title></Lobby>");
        InitEnv("English", ["Story"], "Data/Lang", "List", "BadWord");
        // Lookups by name alone use the scene's category, so GetUI("Title") means Lobby/Title.
        sceneName = "Lobby";
    }

    void Write(string folder, string file, string texts) => content.Write($"Data/Lang/{folder}/{file}.xml", $"<Lang>{texts}</Lang>");

    public void Dispose()
    {
        scene.Destroy();
        SetInlineIconConfig(null);
        // The test's folder has to go before the languages are read again below, or its texts
        // would stay loaded for the tests that follow.
        content.Dispose();
        log.Dispose();
        sceneName = "";
        InitEnv("English", ["Story", "Shop", "Book"], "Data/Lang", "List", "BadWord");
        LoadFromResources();
    }

    [Fact]
    public void A_name_may_not_hold_a_word_that_is_bad_in_any_language()
    {
        content.Write("Data/Lang/en/BadWord.txt", "grumbler");
        content.Write("Data/Lang/de/BadWord.txt", "Miesepeter");
        LoadFromResources();
        // Check gives true for a name that may be used. The German word counts while English is
        // chosen, and also with a 7 behind it.
        Assert.Equal([false, false, true], new[] { "grumbler", "Miesepeter7", "Mara" }.Select(badWordMask.Check));
    }

    [Theory]
    [InlineData("English", SystemLanguage.German, "en")]
    [InlineData("Default", SystemLanguage.German, "de")]
    [InlineData("", SystemLanguage.German, "de")]
    [InlineData("Klingon", SystemLanguage.German, "de")]
    [InlineData("Klingon", SystemLanguage.Thai, "en")]
    public void An_unknown_choice_follows_the_device(string choice, SystemLanguage ofDevice, string folder)
    {
        var before = Device.Language;
        // The device's language is static, so it is changed only around InitEnv. Thai is not in
        // the list, which leads to English.
        Device.Language = ofDevice;
        InitEnv(choice, null, "Data/Lang", "List", "BadWord");
        Device.Language = before;
        Assert.Equal(folder, langFileName);
        Assert.StartsWith(ofDevice == SystemLanguage.German ? "Gerät" : "Device", languageSupports[0].desc);
    }

    [Fact]
    public void Texts_keep_their_order_their_category_and_their_plural()
    {
        Write("en", "Common", "<Ship><Mixed>one <b>two</b> three</Mixed><Stars>{0} star{0:s}</Stars></Ship>");
        LoadFromResources();
        // Words inside an inner tag keep their place while the tag is dropped. {0:s} gives the
        // plural ending for 5, and on the label also for the text "3".
        Assert.Equal(("one two three", "5 stars"), (Get("Ship", "Mixed"), Format("Ship", "Stars", 5)));

        var label = UiRect.New("label", scene).Object.Add<TavoTextLocalize>();
        label.Set(Common, "Ship", "Stars", "3");
        GameLoop.Step(0.02f);
        Assert.Equal("3 stars", label.Get<Text>().Content);
    }

    [Fact]
    public void A_broken_list_says_where()
    {
        content.Write("Data/Lang/List.txt", "English,English,en,En,Device\nGermn,Deutsch,de,De,Gerät");
        var error = Assert.Throws<FormatException>(() => InitEnv("", null, "Data/Lang", "List", "BadWord"));
        Assert.Equal("Data/Lang/List:2  \"Germn\" is no SystemLanguage. Did you mean \"German\"?", error.Message);
    }

    [Fact]
    public void Markup_and_references_are_settled_while_loading()
    {
        LoadFromResources();
        Assert.Equal("<b>Lobby</b>\n<color=#FF0000>red</color><size=40>big</size>", GetUI("Title"));
        // The second Title2 has replaced the first.
        Assert.Equal("<color=#ff9800ff>rarer</color>", GetUI("Lobby", "Title2"));
        Assert.Equal("one\ntwo", GetUI("Lines"));
        // A reference is filled in while loading and finds only what was read before it: Wing is
        // there, Hull and Later are not yet.
        Assert.Equal("left wing, %0-Ship-Hull%, %0-Default-Later%", Get("Both"));
        Assert.Contains("field[Lobby] failed:", log.Lines[^2]);
        Assert.Contains("field[Lobby:Broken] failed:There is no text file \"Attic\". (", log.Lines[^1]);
        Assert.Contains("UI.xml:5)", log.Lines[^1]);
    }

    [Fact]
    public void A_missing_text_is_looked_for_elsewhere_and_shows_in_the_end()
    {
        LoadFromResources();
        // Loading has already logged the faults planted in the constructor; they are cleared so
        // that only the lookups count.
        log.Lines.Clear();
        // OK comes from the Default category of the same file, Wing from the Common file.
        Assert.Equal(("fine", "wing", "hull"), (GetUI("Lobby", "OK"), GetScene("Lobby", "Wing"), Get("Ship", "Hull")));
        // These two do not look elsewhere: OK is not in Lobby itself, and no file has the number
        // 9.
        Assert.Equal(("", null), (GetEmptyIfNull(UI, "Lobby", "OK"), GetNullIfNull(9, "Lobby", "OK")));
        log.Expect();
        // The number in the marker is the file: 0 for Common, 1 for UI.
        Assert.Equal("%0-Ship-Hidden%", Get("Ship", "Hidden"));
        Assert.Equal("%1-Lobby-Nowhere%", GetUI("Nowhere"));
        log.Expect("<Common><Ship><Hidden> lang dict no found", "<UI><Lobby><Nowhere> lang dict no found");
    }

    [Fact]
    public void Icons_come_into_texts_that_were_loaded_before_them()
    {
        LoadFromResources();
        SetInlineIconConfig(new Icons());
        Assert.Equal("[#Fuel] and [$Nothing]", GetUI("Fuel"));
    }

    [Fact]
    public void The_bundle_of_a_language_replaces_what_it_brings()
    {
        LoadFromResources();
        Write("en", "UI", "<Lobby><Title>New</Title></Lobby>");
        Assert.NotNull(LoadFromURAssetBundle());
        // Only Title is in the new file, so OK must survive from the earlier load.
        Assert.Equal(("New", "fine", true), (GetUI("Title"), GetUI("OK"), initializeAndNoError));

        // Dutch is now the only language and has no folder: the start counts as done, but with an
        // error.
        content.Write("Data/Lang/List.txt", "Dutch,Nederlands,nl,Nl,Apparaat");
        InitEnv("Dutch", null, "Data/Lang", "List", "BadWord");
        Assert.Null(LoadFromURAssetBundle());
        Assert.Equal((true, false), (initialize, initializeAndNoError));
        Assert.Contains("no lang assetBundle found:Data/Lang/nl", log.Lines[^1]);
        Switch("Dutch");
        Assert.True(initializeAndNoError);    // while the game runs, new labels must not stay hidden
    }

    /// <summary>
    /// Digits are cut, not rounded: 12.7 gives 12, and 123456 gives 123.4K although 123.456 is
    /// nearer to 123.5. A value that is no number gives the marker of a missing text.
    /// </summary>
    [Theory]
    [InlineData("{damage:N0} {damage}", "12.7", "12 12.7")]
    [InlineData("{damage:%}", "0.125", "12.5%")]
    [InlineData("{damage:A}", "123456", "123.4K")]
    [InlineData("{damage:S}", "1.5", "1.5 s")]
    [InlineData("{damage:N1}", "much", "%1-Lobby-Text%")]
    public void Placeholders_say_how_a_value_is_written(string text, string value, string expected)
    {
        Write("en", "UI", $"<Lobby><Text>{text}</Text></Lobby>");
        LoadFromResources();
        Assert.Equal(expected, Format(UI, "Lobby", "Text", new Dictionary<string, string> { ["damage"] = value }));
    }

    /// <summary>
    /// The ending falls away for exactly 1, so 0 and 1.27 both take it.
    /// </summary>
    [Theory]
    [InlineData(1, "1 part of 1")]
    [InlineData(2, "2 parts of 2")]
    [InlineData(0, "0 parts of 0")]
    [InlineData(1.2f + 0.07f, "1.27 parts of 1.27")]     // a float that is 1.2700001
    public void One_is_not_many(object count, string expected) => Assert.Equal(expected, FillIn("{0} part{0:s} of {0}", count));

    [Fact]
    public void Written_values_go_into_the_seen_part_only()
    {
        Write("en", "Core", "<Skill><Ray>{a:N0} and {b:%} for {c:s}{d}#HIDE={a}</Ray></Skill>");
        LoadFromResources();
        // Each placeholder is listed with the kind its format stands for, and d, without a format,
        // with none. With a name, s means seconds, not a plural.
        Assert.Equal("a Int, b Percent, c Second, d ",
            string.Join(", ", GetFormatGainedAttrFmt(Core, "Skill", "Ray").Select(p => $"{p.Key} {p.Value}")));
        // What follows #HIDE= is cut off, and placeholders without a value stay as written.
        Assert.Equal("5 and {b:%} for {c:s}{d}", FormatGainedAttr(Core, "Skill", "Ray", new() { ["a"] = "5" }));
    }

    // ---- shown texts ----

    TavoTextLocalize Label(string laidOut, Action<TavoTextLocalize> set = null)
    {
        // The object stays off until its fields are set, so the label finds them complete when it
        // wakes.
        var label = new SceneObject("label", scene) { IsOn = false };
        label.Add<Text>().Content = laidOut;
        var localize = label.Add<TavoTextLocalize>();
        set?.Invoke(localize);
        label.IsOn = true;
        return localize;
    }

    [Fact]
    public void Labels_follow_the_language()
    {
        Write("en", "UI", "<Lobby><Title>Lobby {0}</Title></Lobby>");
        Write("de", "UI", "<Lobby><Title>Halle {0}</Title></Lobby>");
        LoadFromResources();
        // The first label takes its key from the laid out text, the second from a full path. The
        // second has no param, so its {0} stays visible.
        var label = Label("Title", l => (l.param, l.specialCaseAdjust) = ("1", "De,-4"));
        var named = Label("", l => l.text = "UI/Lobby/Title");
        GameLoop.Step(0.02f);
        Assert.Equal("Lobby 1", label.Get<Text>().Content);
        Switch("German");
        label.Refresh("2");
        Assert.Equal(("Halle 2", "Halle {0}"), (label.Get<Text>().Content, named.Get<Text>().Content));
        Assert.Equal("%Attic/Hull%", GetByPath("Attic/Hull"));
        label.Set(Common, "Ship", "Hull", "");
        // German has only a UI file, so a text from Common is missing after the switch.
        Assert.Equal("%0-Ship-Hull%", label.Get<Text>().Content);
    }

    [Fact]
    public void A_template_names_a_text_in_one_word()
    {
        content.Write("GUI/Controls/Knob.xml", "<Object rect='0 0 100 50'><Image/><Object name='Text' rect='0 0 9 9'><Text/></Object></Object>");
        // The attribute reaches the Text child inside the Knob. Lobby has no OK of its own, so the
        // word comes from Default.
        content.Write("Panel.xml", "<Object><Knob text='UI/Lobby/OK'/></Object>");
        LoadFromResources();
        log.Lines.Clear();
        var panel = Resources.Load<Template>("Panel").Copy(scene);
        GameLoop.Step(0.02f);
        Assert.Equal("fine", panel.Find("Knob/Text").Get<Text>().Content);
        log.Expect();
    }

    [Fact]
    public void A_language_may_bring_its_own_font_and_size()
    {
        var styles = new SceneObject("TavoFontLocalizeStyle");
        var german = styles.Add<TavoFontLocalizeStyle>();
        (german.langEigen, german.font, german.fontSizeAdjust) = ("De", [Font.Default], [-4]);
        var label = UiRect.New("label", scene).Object.Add<Text>();
        label.Size = 30;
        label.Object.Add<TavoTextLocalize>().Set(UI, "Lobby", "Title", "");
        LoadFromResources();
        GameLoop.Step(0.02f);
        Assert.Equal(30, label.Size);
        Switch("German");
        // The style for "De" takes 4 from the label's own size, 30 - 4 = 26; in English the size
        // stayed 30.
        Assert.Equal(("Halle", 26), (label.Content, label.Size));
        // The styles stand outside the test's scene, so Dispose would not remove them.
        styles.Destroy();
    }
}
