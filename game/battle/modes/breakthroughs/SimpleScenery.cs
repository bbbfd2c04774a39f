using System.Collections;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Leads the camera from the enemy's end down to the start line, and from there on a little ahead of the flagships.</summary>
public class KzBattleSimpleCameraFollow : Component
{
    const float panDelay = 0.5f, panTime = 2;

    public SceneObject unitFollow;
    public float distanceToUnit = 700;
    [NotAuthored] public bool startFollow;

    protected override void Created() => Object.Position2 = new Vector2(0, KzConst.battleSimpleBasePosY);
    protected override void Start() => Run(Pan());

    IEnumerator Pan()
    {
        while (!KzBattleSimpleMain.instance.initBattleOK) yield return null;
        yield return Object.MoveTo(new Vector2(0, KzConst.battleSimpleMainUnitStartPosY + distanceToUnit), panTime).Delay(panDelay).Ease(Ease.Linear);
        startFollow = true;
    }

    protected override void Late()
    {
        var y = unitFollow.Position2.Y;
        if (startFollow && !KzBattle.isGameStop && y > KzConst.battleSimpleMainUnitStartPosY) Object.Position2 = new Vector2(0, y + distanceToUnit);
        if (BattleCamera.instance != null) BattleCamera.instance.MovePosition(Object.Position);
    }
}

/// <summary>Lets stars stream past, so that the fleet seems under way even while it stands and fights.</summary>
public class KzBattleSimpleBGMove : Component
{
    const float speed = 50;

    /// <summary>The height after which its picture repeats.</summary>
    public float tileHeight = 2700;

    /// <summary>How far the picture of the stars has come.</summary>
    [NotAuthored] public float l;

    float startY;

    protected override void Created() => startY = Object.LocalPosition.Y;

    protected override void Frame()
    {
        l += speed * Clock.Delta;
        Object.LocalPosition = Object.LocalPosition with { Y = startY - l % tileHeight };
    }
}
