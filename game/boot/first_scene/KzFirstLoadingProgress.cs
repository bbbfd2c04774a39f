using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>How far the start has come, in a bar and a line. After an error there is a way to begin anew.</summary>
public class KzFirstLoadingProgress : Component
{
    public Image imageProgressBar;
    public Text textProgress, textState;
    public SceneObject goStatus, goProgressBar, goTryAgain;

    protected override void Frame()
    {
        var progress = KzFirstLoading.state switch
        {
            KzFirstLoading.State.BasicInit or KzFirstLoading.State.URUpdate or KzFirstLoading.State.UserLogin => KzFirstLoading.progress,
            KzFirstLoading.State.OK => 1,
            _ => -1,
        };
        goProgressBar.IsOn = progress >= 0 && !KzFirstLoading.isGameStartError;
        imageProgressBar.FillAmount = Math.Max(progress, 0);
        textProgress.Content = progress < 0 ? "" : $"{progress * 100:f0}%";
        textState.Content = KzFirstLoading.stateDesc;
        goTryAgain.IsOn = KzFirstLoading.isGameStartError;
        goStatus.IsOn = KzFirstLoading.stateDesc != "" || goProgressBar.IsOn;
    }

    public void OnClickTryAgain() => Scene.Load(KzFirstLoading.sceneName);
}
