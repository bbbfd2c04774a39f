using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public class Shield : Component
{
    public Color color;
    public int curHp, hp, defence, defenceBuffAdd, rps, rpsBuffAdd;
    public float genericLevel;
    public readonly ResistanceList resistanceList = new();
    public bool inRepiar;
    public float shieldRadiusX, shieldRadiusY, shieldOffsetX, shieldOffsetY;
    public string modelName = "";
    public Unit unit;
    public int defenceBuffed => defence + defenceBuffAdd;
    public int rpsBuffed => rps + rpsBuffAdd;
    public static Shield CreateShield() => CreateShield(null, Color.Clear);
    public static Shield CreateShield(string model, Color color) => new SceneObject("Shield").Add<Shield>();
    public virtual void EditMode_Show(bool showAnim) { }
    public virtual void EditMode_Hide() { }
    public virtual void EditMode_Active(bool showAnim, bool forceCloseFirst) { }
    public virtual void EditMode_Deactive(bool showAnim) { }
    public virtual void Reinit() { }
    public virtual void Renew() { }
    public virtual void Invincible(bool yes) { }
    public virtual void EnableShield(bool yes) { }
    public virtual void Init(Unit u) => Object.SetParent((unit = u).Object);
    public virtual void Recalc() { }
    public virtual bool IsWork() => curHp >= 1 && !inRepiar;
    public virtual void RepairComplete() { }
    public virtual void Broken(Vector2 attackPos, bool showEffect, bool showTextPop) { }
}
