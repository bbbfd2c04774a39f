using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Frames a second, counted over half a second each.</summary>
public class TavoShowFPS : Component
{
    const float fpsMeasurePeriod = 0.5f;

    public Text text;
    int m_FpsAccumulator, m_CurrentFps;
    float m_FpsNextPeriod;

    protected override void Start()
    {
        m_FpsNextPeriod = Clock.RealNow + fpsMeasurePeriod;
        Show();
    }

    protected override void Frame()
    {
        m_FpsAccumulator++;
        if (Clock.RealNow <= m_FpsNextPeriod) return;
        m_CurrentFps = (int)(m_FpsAccumulator / fpsMeasurePeriod);
        m_FpsAccumulator = 0;
        m_FpsNextPeriod += fpsMeasurePeriod;
        Show();
    }

    void Show() => text.Content = Describe(m_CurrentFps);

    protected virtual string Describe(int frameRate) => "FPS: " + frameRate;
}
