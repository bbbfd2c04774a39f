using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Sails as a ship, which mends itself and cannot shoot, and unfolds into a spinning fortress with two broadsides when it
/// meets the enemy. In a lane it then stays, until another fortress comes by and takes it along.
/// </summary>
public class KzUnitAI_Fortress : KzUnitAI
{
    public const float noAttackDuration = 3;

    const float changeSeconds = 0.5f, recoverDuration = 10, idleSecondsInOpenField = 5, convoyGap = 200;

    // A ship that comes to rest may be this far short of where it was sent.
    const float arrivalMargin = 10;

    // The cosine of 15 degrees: a broadside fires straight to the side, give or take that angle.
    const float broadside = 0.965f;

    enum Form { Ship, Unfolding, Fortress, Folding }

    Form form;
    FoldingPieces wings, cannons;
    float changeTimer, _noAttackTimer, _hpRecoverTimer, idleSeconds;

    // What was left of its hull a frame ago.
    int hullBefore;

    // It sails for the line _destPos, and unfolds _offset short of it at the latest.
    float _destPos, _offset;

    public bool isDeployed => form == Form.Fortress;

    protected override void Created()
    {
        wings = new FoldingPieces(Object, "Wing");
        cannons = new FoldingPieces(Object, "Cannon");
        base.Created();
    }

    protected override void OnInit()
    {
        form = Form.Ship;
        _destPos = 0;
        _offset = 0;
        _hpRecoverTimer = 0;
        wings.Rest(isShown: true);
        cannons.Rest(isShown: false);
    }

    // A change that has begun is completed, whatever the command is by then.
    protected override void Think()
    {
        if (form is Form.Unfolding or Form.Folding && (changeTimer -= Clock.Delta) <= 0) CompleteChange();
        base.Think();
        hullBefore = unit.curHp;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => CmdUpdate_KzMove(cmd, isFirstFrame);

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (!unit.isAlive) return true;
        if (isFirstFrame)
        {
            unit.mainFrame.BlockEnable(true);
            Object.Position = new Vector3(Object.Position2, 0.05f);    // others pass over it
            _offset = attackDistance - TavoRandom.Range(200, 400);
            _destPos = moveEndPosY;
        }
        if (form == Form.Ship) Sail();
        else if (form == Form.Fortress) Stand();
        return true;
    }

    void Sail()
    {
        if (_DetectTarget(null, attackDistance) != null || IsFrontOf(_destPos, -_offset - arrivalMargin))
        {
            BeginChange(Form.Unfolding, cannons, wings);
            KzAudioPlayer.Play(KzAudio.EffectFortress);
            return;
        }
        unit.MoveTo(new Vector2(x, _destPos));
        CeaseFire();
        Mend(1);
    }

    void Stand()
    {
        unit.MoveTo(new Vector3(0, 0, -1));
        if (FindAnythingInReach())
        {
            FireBroadside();
            _noAttackTimer = noAttackDuration;
            _hpRecoverTimer = 0;
            idleSeconds = 0;
            return;
        }
        CeaseFire();
        Spin();
        idleSeconds += Clock.Delta;
        _noAttackTimer -= Clock.Delta;
        if (unit.curHp < hullBefore) _noAttackTimer = noAttackDuration;    // no peace to mend under fire, however far away the gun is
        if (_noAttackTimer < 0) Mend(0.5f);
        if (idleSeconds <= noAttackDuration) return;
        var hasWaitedEnough = !KzBattle.isBattleKz && idleSeconds > idleSecondsInOpenField;
        if (hasWaitedEnough || IsFortressPassing()) BeginChange(Form.Folding, wings, cannons);
    }

    // It turns one way only: slowly while a broadside bears, quickly in between.
    void FireBroadside()
    {
        var bearing = Maths.Direction(Maths.AngleOf(m_AttackTargetUnit.position - unit.position));
        var toTheLeft = Maths.Cross(unit.up, bearing);
        var bears = MathF.Abs(toTheLeft) > broadside;
        if (bears && _weapon is NormalShooterTwoFace guns) guns.leftOrRightFace = toTheLeft > 0;
        if (bears) OpenFire();
        else CeaseFire();
        Spin(bears ? 1 : 5);
    }

    void Mend(float share)
    {
        _hpRecoverTimer = MathF.Max(0, _hpRecoverTimer - Clock.Delta);
        if (_hpRecoverTimer > 0 || unit.curHp >= unit.hp) return;
        unit.curHp = Math.Min(unit.hp, unit.curHp + (int)(unit.hp / recoverDuration * share));
        _hpRecoverTimer = Unit.RECOVERY_CYCLE;
    }

    bool IsFortressPassing()
    {
        foreach (var friend in friends)
        {
            if (friend is not KzUnitAI_Fortress { form: Form.Ship } other || !Lives(other)) continue;
            var isAlongside = MathF.Abs(other.y) <= KzConst.battleKzStartPosY && MathF.Abs(other.y - y) < convoyGap;
            if (isAlongside && other.unit.unitName.EndsWith("_Fortress", StringComparison.Ordinal)) return true;
        }
        return false;
    }

    // ---- changing its form ----

    void BeginChange(Form change, FoldingPieces coming, FoldingPieces going)
    {
        form = change;
        changeTimer = changeSeconds;
        StandAndFire(false);
        coming.SlideOut();
        going.SlideIn();
    }

    // Each change adds a tenth of its hull, even beyond the whole.
    void CompleteChange()
    {
        form = form == Form.Unfolding ? Form.Fortress : Form.Ship;
        (isDeployed ? wings : cannons).Rest(isShown: false);
        _noAttackTimer = noAttackDuration;
        idleSeconds = 0;
        _hpRecoverTimer = isDeployed ? 0 : Unit.RECOVERY_CYCLE;
        if (!unit.isAlive) return;
        unit.curHp += unit.hp / 10;
        unit.mainFrame.BlockEnable(!isDeployed);
    }
}

/// <summary>
/// An enemy's fortress, which flies onto the field before it attacks anybody. By then it has missed the frame that sets its
/// destination, and unfolds on the middle line at the latest.
/// </summary>
public class KzUnitAI_FortressBoss : KzUnitAI_Fortress
{
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (!IsInEntryZone()) return base.CmdUpdate_KzMove(cmd, isFirstFrame);
        CeaseFire();
        Advance();
        return true;
    }
}
