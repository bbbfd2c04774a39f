using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>"pointAdd" build points at once, and "recoverAdd" more a second while the cast lasts.</summary>
public class SkillBasePointAdd() : BaseSkill(CastType.Click)
{
    int pointAdd;
    float recoverAdd;

    Kz2PlayerBuilding Economy => isPlayer0 ? Kz2BattleMain.instance.player0Building : Kz2BattleMain.instance.enemy1Building;

    protected override void OnNew()
    {
        base.OnNew();
        pointAdd = attr.GetInt("pointAdd");
        recoverAdd = attr.Get("recoverAdd");
    }

    protected override void OnStartCast()
    {
        if (!IsLaneBattle) return;
        TavoMsgScrollManager.ShowSceneMsgWithKey("SkillBasePointAddStart");
        Economy.AddPoint(pointAdd);
        Economy.buffRecoverSpeedAdd += recoverAdd;
    }

    protected override void OnEndCast()
    {
        if (!IsLaneBattle) return;
        TavoMsgScrollManager.ShowSceneMsgWithKey("SkillBasePointAddOver");
        Economy.buffRecoverSpeedAdd -= recoverAdd;
    }
}

/// <summary>
/// Takes a "unitName", a "count" and "isAll" but builds nothing; no table of the game names it. With no unit to wait for,
/// a cast that may be cancelled ends in the next frame.
/// </summary>
public class SkillBaseBuildUnit() : BaseSkill(CastType.Click)
{
    public string unitName = "";
    public int count;
    public bool isAll;
    bool inCast;

    protected override void OnNew()
    {
        base.OnNew();
        unitName = attr.info.GetStr("unitName", "");
        count = attr.info.GetInt("count", 0);
        isAll = attr.info.GetBool("isAll", false);
    }

    protected override void OnStartCast() => inCast = IsLaneBattle;

    public override void OnUpdate()
    {
        if (inCast) Cancel();
        base.OnUpdate();
    }
}
