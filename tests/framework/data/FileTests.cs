using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Framework.TavoFile;

namespace Lampwarden.Tests.Framework;

public class FileTests : IDisposable
{
    public class Pilot { [XmlAttribute] public int wins; }

    readonly TempFolder folder = new();
    readonly string dataFolder = DataFolder.Path;
    readonly LogWatch log = new();

    public FileTests() => DataFolder.Path = folder.Path;

    public void Dispose()
    {
        TavoPersistentFile.defaultMode = EncryptionMode.Normal;
        TavoSavingFile.saveSaveClearTextWhenUseEncryption = false;
        TavoSavingFile.saveSlotName = "";
        DataFolder.Path = dataFolder;
        log.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void A_secret_opens_only_where_it_was_locked_and_only_unchanged()
    {
        const string complaint = "A saved sign-in cannot be opened on this machine any more.";
        var locked = Vault.Lock("s3cret ü");
        Assert.NotEqual(locked, Vault.Lock("s3cret ü"));
        Assert.Equal(("s3cret ü", "", ""), (Vault.Unlock(locked), Vault.Lock(""), Vault.Unlock(null)));
        log.Expect();
        foreach (var changed in (string[])[(locked[0] == 'A' ? 'B' : 'A') + locked[1..], locked[..8], "no base 64"])
        {
            Assert.Equal("", Vault.Unlock(changed));
            log.Expect(complaint);
        }
        DataFolder.Path = folder.Path + "/elsewhere";
        Assert.Equal("", Vault.Unlock(locked));
        log.Expect(complaint);
    }

    string[] Files(string below = "") =>
        Directory.GetFiles(Path.Combine(folder.Path, below)).Select(Path.GetFileName).Where(name => !name.StartsWith("files.key")).Order().ToArray();

    [Fact]
    public void Texts_are_locked_with_a_key_of_this_installation()
    {
        TavoPersistentFile.Save("notes", "txt", "");
        Assert.Equal(16, new FileInfo(folder.Path + "/notes.txtd").Length);
        Assert.Equal("", TavoPersistentFile.Load("notes", "txt"));

        TavoPersistentFile.Save("notes", "txt", "Schütze");
        Assert.Equal(("Schütze", true, null),
            (TavoPersistentFile.Load("notes", "txt"), TavoPersistentFile.Exists("notes", "txt"), TavoPersistentFile.Load("other", "txt")));
        Assert.Equal(["notes"], TavoPersistentFile.GetFileName("", "txt"));
        Assert.Equal(24, File.ReadAllBytes(folder.Path + "/files.key").Length);

        using var elsewhere = new TempFolder();
        File.Copy(folder.Path + "/notes.txtd", elsewhere.Path + "/notes.txtd");
        DataFolder.Path = elsewhere.Path;
        Assert.NotEqual("Schütze", TavoPersistentFile.Load("notes", "txt"));

        TavoPersistentFile.defaultMode = EncryptionMode.None;
        TavoPersistentFile.Save("plain", "txt", "seen");
        Assert.Equal("seen", File.ReadAllText(elsewhere.Path + "/plain.txt"));
    }

    [Fact]
    public void Each_account_has_its_folder()
    {
        Assert.Equal(folder.Path, TavoSavingFile.savePath);
        TavoSavingFile.SetSaveSlot("12345");
        TavoSavingFile.saveSaveClearTextWhenUseEncryption = true;
        TavoSavingFile.Save("notes", "txt", "mine");
        Assert.Equal(["notes.txt", "notes.txtd"], Files("12345"));
        TavoSavingFile.Delete("notes", "txt");
        Assert.Empty(Files("12345"));
        foreach (var foul in new[] { "../2", "a/b", "..", "x y" }) Assert.Throws<ArgumentException>(() => TavoSavingFile.SetSaveSlot(foul));
        Assert.EndsWith("/12345", TavoSavingFile.savePath);
    }

    [Fact]
    public void A_record_that_is_locked_for_a_moment_is_not_taken_for_damaged()
    {
        TavoXmlFile.SaveData(new Pilot { wins = 1 }, "User");
        TavoXmlFile.SaveData(new Pilot { wins = 2 }, "User");
        var backup = File.Open(folder.Path + "/User.xd", FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        new Thread(() =>
        {
            Thread.Sleep(200);
            backup.Dispose();
        }).Start();
        Assert.Equal(2, TavoXmlFile.LoadData<Pilot>("User", false).wins);
    }

    [Fact]
    public void A_damaged_record_is_set_aside_and_yesterdays_takes_its_place()
    {
        var file = folder.Path + "/User.xd";
        TavoXmlFile.SaveData(new Pilot { wins = 7 }, "User");
        TavoXmlFile.SaveData(new Pilot { wins = 1 }, "User");
        File.SetLastWriteTime(file, DateTime.Now.AddDays(-1));
        TavoXmlFile.SaveData(new Pilot { wins = 2 }, "User");
        TavoXmlFile.SaveData(new Pilot { wins = 3 }, "User");
        Assert.Equal(3, TavoXmlFile.LoadData<Pilot>("User", false).wins);

        File.WriteAllText(file, "half a fi");
        Assert.Equal(1, TavoXmlFile.LoadData<Pilot>("User", true).wins);
        File.WriteAllText(file, "torn again");
        Assert.Equal(0, TavoXmlFile.LoadData<Pilot>("User", true).wins);
        Assert.Null(TavoXmlFile.LoadDoc("User", null));

        TavoXmlFile.SaveData(new Pilot(), "User");
        Assert.Equal(["User.xd", "User.xd.broken1", "User.xd.broken2"], Files());
        Assert.Equal("half a fi", File.ReadAllText(file + ".broken1"));
        Assert.Contains(log.Lines, l => l.EndsWith("the game goes on with an older one."));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    [InlineData(24)]    // nothing but zeros
    public void A_damaged_key_still_opens_what_it_has_locked(int length)
    {
        var key = FileKey.Of("vault");
        foreach (var damaged in new[] { "/vault.key", "/vault.key.twin" })
        {
            File.WriteAllBytes(folder.Path + damaged, new byte[length]);
            Assert.Equal(key, FileKey.Of("vault"));
            Assert.Equal(key, File.ReadAllBytes(folder.Path + damaged));
        }
        Assert.Equal(2, log.Lines.Count(line => line.Contains("is damaged")));
    }

    [Fact]
    public void A_key_that_may_not_be_read_has_a_twin_and_is_never_made_anew()
    {
        var key = FileKey.Of("vault");
        folder.Forbid("vault.key");
        Assert.Equal(key, FileKey.Of("vault"));
        folder.Forbid("vault.key.twin");
        Assert.Throws<UnauthorizedAccessException>(FileKey.CheckAll);
    }

    [Fact]
    public void A_folder_of_records_is_read_without_its_broken_ones()
    {
        TavoXmlFile.SaveData(new Pilot { wins = 1 }, "Fleet/b");
        TavoXmlFile.SaveDoc(new XmlNode("Pilot"), "Fleet/a");
        folder.Write("Fleet/c.xd", "?");
        Assert.Equal(["a", "b"], TavoXmlFile.LoadAllDoc("Fleet").Keys);
        var wins = new List<(string, int)>();
        TavoXmlFile.LoadAllData<Pilot>("Fleet", (name, pilot) => wins.Add((name, pilot.wins)));
        Assert.Equal([("a", 0), ("b", 1)], wins);
        Assert.Equal("New", TavoXmlFile.LoadDoc("Fleet/d", "New").Name);
    }

    [Fact]
    public void Settings_outlast_the_program()
    {
        var speed = new TavoPerfInt("speed");
        speed.Load(2);
        Assert.True(speed == 2 && 2 == speed && speed.Equals(2) && speed != 3 && !Preferences.Has("speed"));
        speed.value = 3;
        var again = new TavoPerfInt("speed");
        again.Load(0);
        Assert.Equal(3, (int)again);

        var sound = new TavoPerfBool("sound");
        sound.Load(true);
        Assert.True(sound);
        Preferences.Set("sound", 2);
        sound.Load(true);
        Assert.False(sound);
        var type = new TavoPerfEnum<LogType>("type");
        Preferences.Set("type", 77);
        type.Load(LogType.Log);
        Assert.Equal((LogType)77, type.value);
    }

    [Fact]
    public void Ini_files_hold_a_setting_a_line()
    {
        folder.Write("main.ini",
            "# note\r\n  #y = 2\n[Main]\nname = \"a\"\nname = c\nk=\nq = \"\nquoted = \" x \"\nsize = 12a\nmode = On\nloud = TRUE\nslow = no\n");
        var ini = new TavoINIFile();
        ini.Load(folder.Path + "/main.ini");
        Assert.Equal("#y=2 name=c k= q=\" quoted= x  size=12a mode=On loud=TRUE slow=no", string.Join(' ', ini.configDict.Select(p => $"{p.Key}={p.Value}")));
        Assert.Equal((5, true, false, false, true),
            (ini.GetInt("size", 5), ini.GetBool("mode", false), ini.GetBool("loud", true), ini.GetBool("slow", true), ini.GetBool("absent", true)));
        Assert.EndsWith("/main.ini:9  size \"12a\" should be a whole number. It counts as 5.", log.Lines[0]);
        Assert.EndsWith("/main.ini:11  loud \"TRUE\" should be yes or no. It counts as False.", log.Lines[1]);

        ini.Set(folder.Path + "/main.ini", new() { ["name"] = "d", ["new"] = "1" });
        Assert.StartsWith("# note\n#y = 2\n[Main]\nname = d\nname = d\nk=\n", File.ReadAllText(folder.Path + "/main.ini"));

        var text = new TavoINIFile();
        text.LoadStr("  # y = 2\r\na = 1\r\n");
        Assert.Equal(["a"], text.configDict.Keys);
        text.Load("/nowhere.ini");
        Assert.EndsWith("Load fail: /nowhere.ini", log.Lines[2]);
    }

    [Flags] enum Kind { None, A = 1, B = 4 }

    [Fact]
    public void Single_texts_read_as_values_or_raise()
    {
        Assert.Equal((7, 1.5f, true, false), (TavoStrReader.ReadInt("", 7), TavoStrReader.ReadFloat("1.5", 0),
            TavoStrReader.ReadBool("3", false), TavoStrReader.ReadBool("-1", true)));
        Assert.Equal((Kind)5, TavoStrReader.ReadEnumCombin(" A | B ", Kind.None));
        Assert.Equal((Kind.A, Kind.B), (TavoStrReader.ReadEnumCombin("  ", Kind.A), TavoStrReader.ReadEnum("B", Kind.None)));
        Assert.Equal(["a", "", "b"], TavoStrReader.ReadStrList("a,,b", ',', null));
        Assert.Throws<FormatException>(() => TavoStrReader.ReadBool("Yes", false));
        Assert.Throws<FormatException>(() => TavoStrReader.ReadInt("12a", 0));
        Assert.Throws<FormatException>(() => TavoStrReader.ReadEnum("C", Kind.None));
    }

    [Fact]
    public void Digests_and_ciphers_agree_with_everybody_elses()
    {
        Assert.Equal("0AFF", TavoSecurity.BytesToHexString(TavoSecurity.HexStringToBytes("0aFf"), true));
        Assert.Equal("", TavoSecurity.BytesToHexString(null, true));
        Assert.Throws<FormatException>(() => TavoSecurity.HexStringToBytes("0af"));
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", TavoSecurity.MD5Password("abc"));
        folder.Write("abc", "abc");
        Assert.Equal(TavoSecurity.MD5("abc", false), TavoSecurity.MD5File(folder.Path + "/abc", false));
        Assert.StartsWith("md5file() fail, error:", Assert.ThrowsAny<Exception>(() => TavoSecurity.MD5File("/nowhere", false)).Message);

        // The first block of a known AES-192 example; with an empty vector the first CBC block equals the plain cipher's.
        var key = TavoSecurity.HexStringToBytes("8e73b0f7da0e6452c810f32b809079e562f8ead2522c6b7b");
        var block = TavoSecurity.HexStringToBytes("6bc1bee22e409f96e93d7e117393172a");
        Assert.Equal("bd334f1d6e45f25ff712a214571fa5cc", TavoSecurity.BytesToHexString(TavoSecurity.Encrypt(key, block), false)[..32]);
        Assert.Equal(32, TavoSecurity.Encrypt(key, "").Length);
        Assert.Equal("Grüße", TavoSecurity.Decrypt(key, TavoSecurity.Encrypt(key, "Grüße").ToLower()));
    }
}
