using System.Globalization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Named tasks and how far each has come. Nothing uses them at present.</summary>
public class DataTaskList
{
    public const string filename = "TaskRecord";

    public List<DataTaskRecord> taskList = [];

    /// <summary>The task of this name, made when it is first asked for.</summary>
    public DataTaskRecord Get(string name)
    {
        if (taskList.Find(task => task.name == name) is { } known) return known;
        var task = new DataTaskRecord { name = name };
        taskList.Add(task);
        return task;
    }
}

public class DataTaskRecord
{
    public string name = "";
    public int schedule, finishCount;
    public DataFields dataFields = [];
}

/// <summary>Values by name that are saved with their owner. Nothing uses them at present.</summary>
public class DataFields : TavoXmlParam
{
    public void Set(string name, object value) => this[name] = Convert.ToString(value, CultureInfo.InvariantCulture);

    public override void WriteXml(XmlNode node)
    {
        node.Set("name", name);
        foreach (var (key, value) in this) node.Set(key, value);
    }
}
