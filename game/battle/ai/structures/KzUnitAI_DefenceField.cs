using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A shield that a base sends down a lane. It ends with its shield, or a while after it has reached the enemy's base.</summary>
public class KzUnitAI_DefenceField : KzUnitAI
{
    const float usualStay = 3;

    bool arrive;
    float timer;
    SceneObject defenceFieldSprite;

    protected override void Created()
    {
        defenceFieldSprite = Object.Find("DefenceFieldSprite");
        base.Created();
    }

    protected override void OnInit() => InitDefenceField(usualStay);

    public void InitDefenceField(float lifeTimeAfterArrive)
    {
        arrive = false;
        timer = lifeTimeAfterArrive;
        ShowField(true);
    }

    void ShowField(bool isShown)
    {
        if (defenceFieldSprite != null) defenceFieldSprite.IsOn = isShown;
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (isOtherUnit) return true;
        if (unit.shield != null && !unit.shield.IsWork())
        {
            unit.curHp = 0;
            ShowField(false);
        }
        else if (arrive)
        {
            unit.Halt();
            timer -= Clock.Delta;
            if (timer < 0) unit.curHp = 0;
        }
        else if (FindUnit(attackDistance)) unit.Halt();
        else HaltOrAdvance(arrive = FindStation());
        return true;
    }
}
