using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A projectile that does nothing by itself: its script places, moves and frees it.</summary>
public class BulletBaseLua : Projectile, IBulletLua, ITouching
{
    public BulletLuaObject luaObj { get; private set; }

    public void LuaAwake(BulletLuaObject luaObj) => this.luaObj = luaObj;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        luaObj.Call(luaObj.funcOnNew, this, model, infoBullet, faction);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        Object.Layer = LayerManager.GetLayer(fromUnit).flyerLayer;
        luaObj.Call(luaObj.funcOnInit, this, p, dir, fromUnit, playerId, info);
    }

    protected override void Frame()
    {
        if (!Common.pause) luaObj.Call(luaObj.funcUpdate, this);
    }

    public void Touched(Hit hit) => luaObj.Call(luaObj.funcOnCollisionEnter2D, this);
    public override void OnFree() => luaObj.Call(luaObj.funcOnFree, this);
    protected override void Destroyed() => luaObj.Delete(this);
}

/// <summary>An area missile whose script may add to every step, or take its place.</summary>
public class MissileAOELua : MissileAOE, IBulletLua
{
    public BulletLuaObject luaObj { get; private set; }

    public void LuaAwake(BulletLuaObject luaObj) => this.luaObj = luaObj;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        luaObj.Call(luaObj.funcOnNew, this, model, infoBullet, faction);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        luaObj.Call(luaObj.funcOnInit, this, p, dir, fromUnit, playerId, info);
    }

    protected override void Step()
    {
        if (Common.pause) return;
        if (luaObj.funcUpdate == null || luaObj.callBaseUpdate) base.Step();
        if (!isFree) luaObj.Call(luaObj.funcUpdate, this);
    }

    public override void Touched(Hit hit)
    {
        if (luaObj.funcOnCollisionEnter2D == null || luaObj.callBaseOnCollisionEnter2D) base.Touched(hit);
        luaObj.Call(luaObj.funcOnCollisionEnter2D, this, hit);
    }

    public override void SelfDestory()
    {
        if (luaObj.funcSelfDestory == null || luaObj.callBaseSelfDestory) base.SelfDestory();
        luaObj.Call(luaObj.funcSelfDestory, this);
    }

    public override void FindTarget() => luaObj.Call(luaObj.funcFindTarget, this);
    public override void OnFree() => luaObj.Call(luaObj.funcOnFree, this);
    protected override void Destroyed() => luaObj.Delete(this);
}
