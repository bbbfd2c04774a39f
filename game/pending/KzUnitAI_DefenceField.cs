namespace Lampwarden.Game;

public class KzUnitAI_DefenceField : KzUnitAI
{
    public void InitDefenceField(float lifeTimeAfterArrive) { }
}
