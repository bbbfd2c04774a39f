using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Takes its time: the player sees a bar fill, and nothing else can be touched meanwhile.</summary>
[Needs(typeof(Button))]
public class ProgressButton : Component
{
    public SceneObject goProgress;
    public Image progress;
    public Text title;

    /// <summary>The category of the interface's texts, and in it the keys of the two captions.</summary>
    public string labelType = "", orignLabelKey = "", progressLabelKey = "";
    public Color progressTextColor = Color.White;

    /// <summary>The overlay that keeps the player from touching anything; the game names it.</summary>
    public static Func<TavoFullScreenBlock> inputBlock;

    TavoFullScreenBlock heldBlock;

    protected override void Start() => goProgress.IsOn = false;
    protected override void Destroyed() => LetGo();

    public void Show(float time, Action onComplete)
    {
        SetBusy(true);
        progress.FillAmount = 0;
        progress.FillTo(1, time).Ease(Ease.Linear).OnRealTime().Tag(this).OnDone(() =>
        {
            SetBusy(false);
            onComplete?.Invoke();
        });
    }

    void SetBusy(bool isBusy)
    {
        Get<Button>().Interactable = !isBusy;
        goProgress.IsOn = isBusy;
        title.Content = TavoLocalization.GetUI(labelType, isBusy ? progressLabelKey : orignLabelKey);
        LetGo();
        if (!isBusy) return;
        heldBlock = inputBlock?.Invoke();
        if (heldBlock != null) heldBlock.Show();
    }

    void LetGo()
    {
        if (heldBlock != null) heldBlock.Hide();
        heldBlock = null;
    }
}
