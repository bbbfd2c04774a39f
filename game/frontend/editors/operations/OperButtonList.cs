using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A row of pooled operation buttons.</summary>
public abstract class OperButtonRow : Component
{
    public Template prefabOperButton;

    Template inUse;

    protected void Fill<TButton>(Template template, IEnumerable<OperButtonInfo> infos, Action<TButton, OperButtonInfo> show) where TButton : class
    {
        // A shown button is named after its operation, but the pool files it under its template's name.
        foreach (var button in Object.Children) button.Name = (inUse ?? template).Name;
        PooledRows.Clear(Object);
        inUse = template;
        foreach (var info in infos ?? []) show(PooledRows.Add<TButton>(Object, template), info);
    }
}

public class OperButtonList : OperButtonRow, IOperButtonList
{
    public void Show(SceneObject parentWindow, SceneObject srcObject, OperButtonInfo[] buttonInfos, object data1, object data2, object data3) =>
        Show(prefabOperButton, parentWindow, srcObject, buttonInfos, data1, data2, data3);

    public void Show(Template template, SceneObject parentWindow, SceneObject srcObject, object[] buttonInfos,
        object data1, object data2, object data3) =>
        Fill<OperButton>(template, buttonInfos?.Cast<OperButtonInfo>(),
            (button, info) => button.Show(parentWindow, srcObject, info, data1, data2, data3));

    /// <summary>"More" stands first, with the second array behind it.</summary>
    public void ShowAddMore(SceneObject parentWindow, SceneObject srcObject, OperButtonInfo[] buttonInfos, OperButtonInfo[] buttonInfosMore,
        object data1, object data2, object data3)
    {
        var more = new OperButtonInfoMore(prefabOperButton, parentWindow, srcObject, buttonInfosMore, data1, data2, data3);
        Show(parentWindow, srcObject, [more, .. buttonInfos ?? []], data1, data2, data3);
    }
}
