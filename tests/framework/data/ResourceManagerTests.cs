using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class ResourceManagerTests : IDisposable
{
    [XmlRoot("Ship")]
    public class Ship { [XmlAttribute] public int crew; }

    readonly TempFolder content = new();
    readonly string[] roots = [.. Resources.Roots];
    readonly LogWatch log = new();

    public ResourceManagerTests()
    {
        content.Write("Data/Ships/b.xml", "<Ship crew='2'/>");
        content.Write("Data/Ships/a.xml", "<Ship crew='1'/>");
        content.Write("Data/Ships/broken.xml", "<Ship crew='x'/>");
        content.Write("Data/Ships/torn.xml", "<Ship>");
        content.Write("Data/Ships/more/c.xml", "<Ship crew='3'/>");
        content.Write("Data/Lang/English/Core.xml", "<Lang><A/></Lang>");
        content.Write("Data/Lang/English/BadWord.txt", "damn");
        Resources.SetRoots(content.Path);
    }

    public void Dispose()
    {
        Resources.SetRoots(roots);
        log.Dispose();
        content.Dispose();
    }

    [Fact]
    public void Tables_come_by_folder_and_name()
    {
        var manager = TavoResourceManager.Create_Resources(null);
        Assert.Same(manager, TavoResourceManager.instance);
        Assert.Equal(2, manager.LoadXmlData<Ship>("Data/Ships", "b", true).crew);
        Assert.Null(manager.LoadXmlData<Ship>("Data/Ships", "d", true));
        log.Expect();

        var crews = new List<string>();
        manager.LoadAllXmlData<Ship>("Data/Ships", (name, ship) => crews.Add($"{name}={ship?.crew}"), true);
        Assert.Equal(["a=1", "b=2", "broken=", "torn="], crews);
        Assert.Contains("Data/Ships/broken.xml:1  crew \"x\" is no whole number.", log.Lines[0]);
        Assert.Equal(2, log.Lines.Count);

        Assert.Equal(["a", "b", "broken"], manager.LoadAllXmlDoc("Data/Ships", true).Keys);
        Assert.Contains("Data/Ships/torn.xml:1  ", log.Lines[2]);
        manager.Object.Destroy();
        Assert.NotSame(manager, TavoResourceManager.instance);
    }

    [Fact]
    public void The_folder_of_a_language_serves_as_its_bundle()
    {
        var manager = TavoResourceManager.instance;
        Assert.Null(manager.LoadAssetBundleManual("Data/Lang/Elvish"));
        var texts = manager.LoadAssetBundleManual("Data/Lang/English");
        Assert.Equal("damn", manager.abLoader.LoadText(texts, "BadWord"));
        Assert.Equal("A", manager.abLoader.LoadXmlDoc(texts, "Core").Children[0].Name);
        Assert.Null(manager.abLoader.LoadXmlDoc(texts, "Dialog"));
        manager.UnloadAssetBundleManual(texts);
    }
}
