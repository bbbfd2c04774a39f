using Lampwarden.Engine;
using static Lampwarden.Game.UnitSummaryAttrType;
using SummaryType = Lampwarden.Game.UnitSummaryAttrType;

namespace Lampwarden.Game;

public abstract partial class AssembleUnit
{
    /// <summary>Computes all numbers anew. It may be called at any time: after the editor has changed a part, for one.</summary>
    public override void Recalc()
    {
        if (rootPart == null) return;
        CollectParts();
        var isShieldNew = FitShield();
        buffList.Free();
        CalCharacteristics();
        CalStatPoint();
        CalAttribute();
        Summarize();

        skillList.Clear();
        foreach (var part in allParts) skillList.Add(this, part, part.skillInfoList);
        level = rootPart.level;
        star = rootPart.star;
        genericLevel = rootPart.genericLevel;

        if (unitClass == UnitClass.Custom && leftPower < 0) Buff.Give(this, null, "PowerSupplyOverload");
        if (isShieldNew) shield.Init(this);
        if (unitHideFlag == UnitHideFlag.Hide) MatchNewParts();
    }

    void CollectParts()
    {
        allParts = [.. Object.AllBelow<Part>(inactiveToo: true)];
        shieldGen = Fitted<ShieldGen>(PartSub.ShieldGen);
        armorLeft = Fitted<Armor>(PartSub.ArmorLeft);
        armorRight = Fitted<Armor>(PartSub.ArmorRight);
        armorBack = Fitted<Armor>(PartSub.ArmorBack);
        armors = [armorLeft, armorRight, armorBack];
    }

    T Fitted<T>(PartSub sub) where T : PartImp =>
        Array.FindLast(allParts, part => part.partSub == sub).Lives(out var found) ? found.partImp as T : null;

    /// <summary>Gives the ship the bubble of its generator, or none. True when one was made.</summary>
    bool FitShield()
    {
        if (shieldGen == null)
        {
            RemoveShield();
            return false;
        }
        PartDefine.GetModelRef(shieldGen.Name, out var modelName, out _, out var color);
        if (string.IsNullOrEmpty(modelName)) modelName = "Shield/Shield";
        if (shield != null && shield.modelName == modelName) return false;

        if (shield != null) shield.Object.Destroy();
        shield = Shield.CreateShield(modelName, color);
        if (shield == null) return false;
        if (unitHideFlag == UnitHideFlag.Hide) shield.EditMode_Active(true, true);
        return true;
    }

    void RemoveShield()
    {
        if (shield == null) return;
        var bubble = shield.Object;
        if (unitHideFlag == UnitHideFlag.Hide)
        {
            // In the editor the shield is seen to go out.
            shield.EditMode_Deactive(true);
            bubble.SetParent(null);
            Tween.After(1, bubble.Destroy).OnRealTime();
        }
        else bubble.Destroy();
        shield = null;
    }

    // Every number depends on this order: each pass runs over all parts before the next one begins.
    void CalCharacteristics()
    {
        foreach (var part in allParts) part.charList.ClearOthers();
        foreach (var part in allParts) part.Reload();

        partSetCharList.Clear();
        foreach (var part in allParts) part.CalcPartSetChar(partSetCharList);
        foreach (var part in allParts) part.ApplyPartSetChar(partSetCharList);

        foreach (var part in allParts) SpreadGlobalChars(part);
        foreach (var part in allParts)
        {
            part.ApplyGlobalChar();
            part.skillInfoList.LoadChar(part);
            part.LoadCommonChar();
        }
    }

    // Copies keep their provider, so they are not spread again.
    void SpreadGlobalChars(Part from)
    {
        for (var i = 0; i < from.charList.Count; i++)
        {
            var c = from.charList[i];
            if (c.scope != CharScope.Global || !ReferenceEquals(c.provider, from)) continue;
            foreach (var part in allParts)
                if (part != from && CharAppliable.ApplyCheck(part, c.type, c.target)) part.charList.ApplyFromOther(c);
        }
    }

    protected virtual void CalStatPoint()
    {
        if (PartDefine.GetStatePoint(rootPart.Name) is not { } points) return;
        statPointGrowth ??= new StatPointGrowth();
        statPointGrowth.Load(points, rootPart.level);
        statPointGrowth.LoadChar(rootPart);
        statPointGrowth.LoadData(dataAssembleUnit);
        statPointGrowth.Apply(this);
    }

    void CalAttribute()
    {
        shieldInfo.Clear();
        engineInfo.Clear();
        mainInfo.Clear();
        rootPart.CalAttributes();
        mainInfo.Apply(this);
        shieldInfo.Apply(shield, this, shieldGen == null ? 0 : shieldGen.part.genericLevel);
        engineInfo.Apply(this);
        curHp = hp;
        curPowerUsed = allParts.Sum(part => part.powerCost);
    }

    void Summarize()
    {
        SummarizeHull();
        Weapon[] all = [.. weapons];
        var heavy = Array.FindAll(all, weapon => weapon.part.partSub == PartSub.WeaponHeavy);
        var light = Array.FindAll(all, weapon => weapon.part.partSub == PartSub.WeaponLight);
        Armor[] plates = [.. allParts.Select(part => part.partImp).OfType<Armor>()];

        Summary(Dps) = all.Sum(weapon => weapon.dps);
        Summary(Dph) = all.Sum(weapon => weapon.dph);
        Summarize(heavy.Select(weapon => weapon.dps), DpsHeavy, DpsHeavyMax, DpsHeavyAverage);
        Summarize(light.Select(weapon => weapon.dps), DpsLight, DpsLightMax, DpsLightAverage);
        Summarize(heavy.Select(weapon => weapon.dph), DphHeavy, DphHeavyMax);
        Summarize(light.Select(weapon => weapon.dph), DphLight, DphLightMax);
        Summarize(plates.Select(plate => plate.armor), SummaryType.Armor, ArmorMax, ArmorAverage);
        Summarize(plates.Select(plate => plate.armorHp), ArmorHp, ArmorHpMax, ArmorHpAverage);
        Summarize(plates.Select(plate => plate.armorRps), ArmorRps, ArmorRpsMax, ArmorRpsAverage);
    }

    void Summarize(IEnumerable<int> values, SummaryType sum, SummaryType max, SummaryType? average = null)
    {
        var count = 0;
        foreach (var value in values)
        {
            count++;
            Summary(sum) += value;
            Summary(max) = Math.Max(Summary(max), value);
        }
        if (average is { } type && count > 0) Summary(type) = Summary(sum) / count;
    }
}
