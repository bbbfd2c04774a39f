namespace Lampwarden.Game;

public class Kz2PlayerBuilding
{
    public int point = 6, skillPoint = 6, skillPointHold;
    public int maxPoint = 30, skillMaxPoint = 30;
    public float recoverSpeed, skillRecoverSpeed, buffRecoverSpeedAdd, buffSkillRecoverSpeedAdd;
    public readonly List<DataGenericUnit> unitInfos = [];

    public void AddPoint(int pointAdd) => point = Math.Min(point + pointAdd, maxPoint);
    // PENDING(lane)
}
