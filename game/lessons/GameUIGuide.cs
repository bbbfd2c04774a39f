using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The guide, with every lesson that it is asked for counted in the statistics.</summary>
public class GameUIGuide : TavoUIGuide
{
    public override void Show_(string stageName, Action onComplete)
    {
        base.Show_(stageName, onComplete);
        TavoAppTool.AnalyticsEvent("guide", "stage", stageName);
    }
}
