using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Convoys of three merchants that cross the lanes from left to right: <c>kind, y, interval, delay, convoys, ship</c>.</summary>
[Fields("number number number whole ship")]
public abstract class Merchants(int side) : Objective
{
    // The places in a convoy: the leader, and one merchant behind it on each side.
    static readonly Vector2[] convoy = [new(0, 0), new(-141.42f, 141.42f), new(-141.42f, -141.42f)];

    public float genPosY;
    public string merchantName;
    public int deadCount, passCount;

    readonly Rhythm convoys = new();

    protected abstract void TellArrival();
    protected abstract string deadKey { get; }

    protected override void Begin(EventLine line)
    {
        genPosY = line.Float(1);
        convoys.Read(line, 2);
        merchantName = line.Text(5);
        KzBattle.monoInstance.Run(convoys.Repeat(() => Array.ForEach(convoy, _Build)));
    }

    void _Build(Vector2 offset)
    {
        var ai = (KzUnitAI_Merchant)battle.CreateUnitOther(side, merchantName, _mission.level, _mission.star, typeof(KzUnitAI_Merchant));
        if (ai == null) return;
        var start = new Vector2(-KzConst.battleFieldHalfX, genPosY) + offset;
        ai.SetMerchant(start, start with { X = KzConst.battleFieldHalfX }, OnMerchantArrive, OnMerchantDead);
    }

    void OnMerchantArrive()
    {
        passCount++;
        TellArrival();
    }

    void OnMerchantDead()
    {
        deadCount++;
        TavoMsgScrollManager.ShowSceneMsgWithKey(deadKey);
    }
}

/// <summary>Stop the enemy's merchants before too many get through.</summary>
public class MEMerchant() : Merchants(1)
{
    protected override bool isWon => deadCount >= goal;
    protected override bool isLost => passCount >= limit;
    protected override string deadKey => "EventMerchantDead";

    protected override void TellArrival() => TavoMsgScrollManager.ShowSceneMsgWithKey("EventMerchantArrive");

    protected override void Tell()
    {
        winLine.Show("EventMerchantDeadCount", deadCount, goal);
        loseLine.Show("EventMerchantPassCount", passCount, limit);
    }

    public override bool QuestCompleteTest(MissionQuestType questType, int param) =>
        questType == MissionQuestType.MerchantNoPass && passCount < param;
}

/// <summary>Bring the player's merchants through; each one pays.</summary>
public class MEMyMerchant() : Merchants(0)
{
    protected override bool isWon => passCount >= goal;
    protected override bool isLost => deadCount >= limit;
    protected override string deadKey => "EventMyMerchantDead";

    protected override void TellArrival()
    {
        var pay = KzBattle.loot.questMoneyBase / 2;
        KzBattle.LootMoney(pay);
        TavoMsgScrollManager.ShowMsg(TavoLocalization.FormatScene("EventMyMerchantArrive", pay, 3));
    }

    protected override void Tell()
    {
        winLine.Show("EventMyMerchantPassCount", passCount, goal);
        loseLine.Show("EventMyMerchantDeadCount", deadCount, limit);
    }

    public override bool QuestCompleteTest(MissionQuestType questType, int param) =>
        questType == MissionQuestType.MerchantDead && deadCount < param;
}
