namespace Lampwarden.Engine;

/// <summary>Shows one of several words and, when clicked, all of them to choose from.</summary>
public class DropDown : Button
{
    SceneObject? opened;
    int value;

    public List<string> Options { get; set; } = [];
    public Text? Caption { get; set; }

    /// <summary>The list to open, switched off. Its first child is the row that is copied for each option: a button with
    /// a text below it.</summary>
    public SceneObject? List { get; set; }

    /// <summary>Told of real changes only.</summary>
    public Action<int>? ValueChanged;

    public int Value
    {
        get => value;
        set
        {
            if (this.value == value) return;
            SetSilently(value);
            ValueChanged?.Invoke(value);
        }
    }

    public void SetSilently(int value)
    {
        this.value = value;
        Show();
    }

    protected override void Created()
    {
        Click += Open;
        Show();
    }

    protected override void Disabled()
    {
        Close();
        base.Disabled();
    }

    void Show()
    {
        Caption?.Content = value >= 0 && value < Options.Count ? Options[value] : "";
    }

    // The list lies above everything, on a sheet that closes it when something else is pressed.
    void Open()
    {
        if (List is null || opened != null) return;
        var sheet = UiRect.New("DropDownSheet", Object.GetAbove<UiRoot>()!.Object);
        sheet.Stretch();
        sheet.Object.Add<Image>().Color = Color.Clear;
        sheet.Object.Add<Button>().Click += Close;
        opened = sheet.Object;

        var list = List.AsTemplate.Copy(Object);
        var row = list.FirstChild!;
        for (var i = 0; i < Options.Count; i++)
        {
            var index = i;
            var copy = row.AsTemplate.Copy(list);
            copy.GetBelow<Text>(inactiveToo: true)!.Content = Options[i];
            copy.Get<Button>()!.Click += () => Choose(index);
        }
        row.Destroy();
        var size = list.Rect!.Size;
        list.SetParent(opened);
        list.Rect.Size = size;
        list.IsOn = true;
    }

    void Choose(int index)
    {
        Close();
        Value = index;
    }

    void Close()
    {
        opened?.Destroy();
        opened = null;
    }
}
