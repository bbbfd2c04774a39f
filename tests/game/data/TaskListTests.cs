using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class TaskListTests
{
    [Fact]
    public void Tasks_and_their_values_survive_a_save()
    {
        using var folder = new TempFolder();
        var tasks = new DataTaskList();
        tasks.Get("Lamps").schedule = 3;
        tasks.Get("Lamps").dataFields.Set("lit", 2.5f);
        var file = folder.Path + "/" + DataTaskList.filename;
        TavoXmlSerialize.Serialize(tasks, file, TavoFile.EncryptionMode.None);
        var again = TavoXmlSerialize.Deserialize<DataTaskList>(file, false, TavoFile.EncryptionMode.None);
        Assert.Equal((1, 3, 2.5f), (again.taskList.Count, again.Get("Lamps").schedule, again.Get("Lamps").dataFields.GetFloat("lit", 0)));
    }
}
