using System.Xml.Serialization;

namespace Lampwarden.Game;

public enum TaskType { Daily, Star, Achievement, Welfare }

/// <summary>A named task with a goal, and the controllers that renew and reward it.</summary>
public class InfoTask
{
    public static TaskList taskList;

    [XmlAttribute] public string name = "", icon = "";
    [XmlAttribute] public TaskType taskType;
    [XmlAttribute] public int scheduleTotal;
    [XmlElement("RefreshController")] public InfoControllerParam infoRefreshController;
    [XmlElement("RewardController")] public List<InfoControllerParam> infoRewardControllers = [];

    public static bool Init() => taskList != null || TableFile.Load<TaskList>("Data/Define", "Task", table => taskList = table);
}

[XmlRoot("TaskList")]
public class TaskList
{
    [XmlElement("Task")] public List<InfoTask> tasks = [];
}
