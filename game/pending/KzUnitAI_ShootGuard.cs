namespace Lampwarden.Game;

public class KzUnitAI_ShootGuard : KzUnitAI
{
    public void InitShootGuard(float lifeDuration) { }
}
