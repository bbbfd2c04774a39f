using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Stands the boss of a breakthrough face to face with the player, its engines burning.</summary>
public class BossShowcase : Component
{
    /// <summary>The side of the square that it fills, unless its picture would turn soft at that size.</summary>
    public float room = 1300, largestScale = 3;

    Unit model;

    public void Show(KzMissionSimpleList.Mission mission)
    {
        if (model != null) model.Object.Destroy();
        if (mission.bossBuilds is not [var boss, ..]) return;

        var owner = new PlayerData();
        owner.LoadDefaultComputer(1, mission.faction);
        model = boss.isPrefab
            ? UnitManager.CreatePrefabUnitNoReg(owner, boss.name, mission.level, mission.star, UnitHideFlag.ShowButNoBattle)
            : UnitManager.CreateSimpleUnitNoReg(owner, boss.name, mission.level, mission.star, UnitHideFlag.ShowButNoBattle);
        model.Object.SetParent(Object);
        model.Object.LocalPosition = Vector3.Zero;
        model.ResetPosition(Object.Position2, 180);

        var hull = Kz2GenericSourceList.HullBounds(model).Size;
        model.Object.LocalScale *= Math.Min(room / Math.Max(hull.X, hull.Y), largestScale);
        model.mainFrame.ShowFlames();
        model.mainFrame.flameCtrl.Start(FlameCtrl.MAIN);
    }
}
