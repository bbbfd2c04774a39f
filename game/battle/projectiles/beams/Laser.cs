using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum LaserState { Start, End, Normal }

/// <summary>A sprite that grows into a beam, stays, and flies off when it is ended. It hurts nobody by itself. Nothing uses it at present.</summary>
public class Laser : Component
{
    public AttackInfo m_Info;
    public int m_PlayerId;
    public LaserState m_State;

    /// <summary>As scales of the picture's length: where it stops growing, and how much it grows in a second.</summary>
    public float m_EndlessLen = 1000, m_GrowthScale = 100;
    float m_GrowthSpeed;

    public void Init(Vector2 p, Vector2 dir, float firstDeltaTime, int playerId, SceneObject fromGO, AttackInfo info)
    {
        Object.LocalPosition = Vector3.Zero;
        Object.LocalAngle = 0;
        m_PlayerId = playerId;
        m_Info = info;
    }

    public void End() => m_State = LaserState.End;
    public float GetSpeed() => 99999;

    // Its near end follows as fast as it shrinks, so the far end stays.
    protected override void Start() => m_GrowthSpeed = Get<SpriteRenderer>().Sprite.Area.Size.Y * m_GrowthScale;

    protected override void Frame()
    {
        if (m_State == LaserState.Normal) return;
        var isEnding = m_State == LaserState.End;
        var length = Object.LocalScale.Y + (isEnding ? -m_GrowthScale : m_GrowthScale) * Clock.Delta;
        Object.LocalScale = new Vector2(1, length);
        if (!isEnding)
        {
            if (length > m_EndlessLen) m_State = LaserState.Normal;
            return;
        }
        Object.LocalPosition += new Vector3(0, m_GrowthSpeed * Clock.Delta, 0);
        if (length < 1) Object.Destroy();
    }
}
