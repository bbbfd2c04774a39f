using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The two tabs of the quests, each with a mark while something can be claimed behind it.</summary>
public class QuestMainPanel : TavoMultiPageFrame2
{
    public void Show()
    {
        InitPage();
        foreach (var tab in toggle)
        {
            if (tab.Object.GetBelow<ToDoTipsPoint>(inactiveToo: true) is not { } mark) continue;
            if (tab.Name == nameof(QuestCategory.Normal)) mark.Show(() => ToDo.When(KzWorldData.normalQuests.HasQuestComplete()));
            else mark.Show(() => ToDo.When(KzWorldData.dailyQuests.HasQuestComplete()));
        }
    }
}

public enum QuestCategory { Normal, Daily }

public interface IQuestListPanel
{
    QuestCategory category { get; }

    /// <summary>Shows the quests anew after a claim.</summary>
    void Refresh();
}

/// <summary>A tab's list of quests. When it opens, the first rows come in one after another.</summary>
public abstract class QuestListPanel : TavoMultiPageSub, IQuestListPanel
{
    const int rowsWithPause = 6;

    public Template questInfoTemplate;
    public SceneObject nodeList, emptyTips;

    public abstract QuestCategory category { get; }
    public abstract void Refresh();

    protected void ShowRows(List<DataQuestBase> quests, bool isAnimated)
    {
        StopAll();
        foreach (var row in nodeList.Children) row.Destroy();
        emptyTips.IsOn = quests.Count == 0;
        if (isAnimated && Object.IsActive) Run(DealOut(quests));
        else quests.ForEach(quest => AddRow(quest));
    }

    IEnumerator DealOut(List<DataQuestBase> quests)
    {
        yield return null;
        for (var i = 0; i < quests.Count; i++)
        {
            var row = AddRow(quests[i]);
            row.LocalScale = Vector2.Zero;
            row.ScaleTo(1, 0.15f).OnRealTime();
            if (i < rowsWithPause) yield return Wait.RealSeconds(0.1f);
        }
    }

    SceneObject AddRow(DataQuestBase quest)
    {
        var row = questInfoTemplate.Copy<QuestInfoPanel>(nodeList);
        row.Show(quest, this);
        if (quest == KzWorldData.normalQuests.majorMission) row.Object.Name = "MissionQuest";    // a lesson points at it
        return row.Object;
    }
}

/// <summary>The chains of missions and levels, and the random quests.</summary>
public class QuestNormalListPanel : QuestListPanel
{
    public override QuestCategory category => QuestCategory.Normal;

    public override void OnShow()
    {
        KzWorldData.normalQuests.Refresh();
        ShowRows(KzWorldData.normalQuests.GetQuestList(), isAnimated: true);
    }

    public override void Refresh()
    {
        OnShow();
        ChestLessons.Teach(leastChests: 10);
    }
}
