using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A unit in one piece: hull, weapon, armour and shield sit on the object of its model, all numbers stand in its definition.</summary>
public class SimpleUnit : Unit
{
    static readonly Color daylight = new(0.9f, 0.9f, 0.9f), ash = new(0.2f, 0.2f, 0.2f);

    public Part part;
    public Weapon weapon;
    public ShieldGen shieldGen;
    public Armor armor;

    /// <summary>The unit that has launched this one, if any; gifts by name then go by that unit's name.</summary>
    public Unit summoner;

    Model _model;
    Effect hullDamage, explosion;
    bool isRevealed;

    public override Model model => _model;

    // A one-piece unit has no parts that could use any power.
    public override int powerSupply { get => 0; set { } }

    /// <summary>A ship of the player's roster counts with its drivers.</summary>
    public override int score
    {
        get
        {
            var record = playerId != -1 && KzUnitConfigDefine.Has(unitName) ? player.units?.Get(unitName) : null;
            return record?.GetScore(player, 0) ?? DataGenericUnit.GetScore_(null, unitName, level, part.star);
        }
    }

    // ---- building ----

    public virtual void New(Model model) => _model = model;

    public void Init(PlayerData player, string nameIn, int levelIn, int starIn, bool useAttackDistance2, UnitHideFlag unitHideFlag,
        Unit summoner = null)
    {
        unitClass = UnitClass.Simple;
        Object.Name = unitName = nameIn;
        this.useAttackDistance2 = useAttackDistance2;
        this.player = player;
        this.summoner = summoner;
        JoinSide(unitHideFlag);
        part = Object.GetOrAdd<Part>();
        mainFrame = Get<MainFrame>();
        if (SimpleUnitDefine.GetItem(nameIn) is not { } item)
        {
            TavoLog.Error("SimpleUnit GetUnitDoc fail: " + nameIn);
            return;
        }
        mainInfo.LoadInfoWithDefault(item.nodeMainFrame);
        shieldInfo.LoadInfo(item.nodeMainFrame);
        engineInfo.LoadInfo(item.nodeMainFrameEngine);
        MeasureHull();
        FitWeapon(TavoXmlUtils.ReadAttrStr(item.nodeWeapon, "class", ""));
        if (item.nodeArmor != null) armors = [armor = Object.GetOrAdd<Armor>()];
        part.LoadSimpleUnit(nameIn, levelIn, starIn);
        TakeLooks();
        Recalc();
        Init();
        if (unitHideFlag == UnitHideFlag.Hide) ShowBody(false);
    }

    void FitWeapon(string kind)
    {
        if (kind == "" || Registry<Weapon>.Find(kind) is not { } type) return;
        weapon = (Weapon)Object.GetOrAdd(type);
        weapon.LoadWeaponInfoSimpleUnit(unitName, mainInfo.defenceType);
    }

    IEnumerable<SpriteRenderer> pictures =>
        Object.Children.Where(c => c.Tag == "UnitSub").Prepend(Object).Select(thing => thing.Get<SpriteRenderer>()).Where(picture => picture != null);

    void TakeLooks()
    {
        foreach (var picture in pictures)
        {
            picture.Color = daylight with { A = picture.Color.A };
            TakeLooks(picture, "Model/SimpleUnit");
        }
    }

    // ---- numbers ----

    public override void SetLevel(int level, int star, bool recalc)
    {
        if (part == null) return;
        part.levelBase = level;
        part.star = star;
        if (recalc) Recalc();
    }

    public override void SetUseAttackDistance2(bool useAttackDistance2, bool recalc)
    {
        this.useAttackDistance2 = useAttackDistance2;
        if (!recalc) return;
        if (weapon != null) weapon.ReloadAttackDistance(this);
        skillList.ReloadCastDistance(this);
    }

    public override void Recalc()
    {
        if (SimpleUnitDefine.GetItem(unitName) is not { } item) return;
        // Talents and gifts go by them.
        defenceType = mainInfo.defenceType;
        unitType = mainInfo.unitType;
        KzTechSkillFunc.Init(player, this, part);
        FitShieldGen(item.hasShield || HasHeavyShieldTalent());
        skillList.Clear();
        buffList.Free();
        CalApplyChar(summoner);
        CalcAttribute();
        CalcShowOnlySkill();
        CalcSummaryAttr();
        skillList.Add(this, part, part.skillInfoList);
    }

    bool HasHeavyShieldTalent() =>
        defenceType == DefenceType.Heavy && playerId != -1 && player.talentTech?.GetTech(KzTalentTechType.HeavyShield) > 0;

    void FitShieldGen(bool isDue)
    {
        if (!isDue && shieldGen != null) shieldGen.Destroy();
        shieldGen = isDue ? Object.GetOrAdd<ShieldGen>() : null;
    }

    void CalApplyChar(Unit summoner)
    {
        part.charList.ClearOthers();
        part.ApplyGlobalCharSimpleUnit(this, summoner);
        part.skillInfoList.LoadChar(part);
        part.LoadCommonChar();
        level = part.level;
        star = part.star;
        genericLevel = part.genericLevel;
    }

    void CalcAttribute()
    {
        shieldInfo.Clear();
        engineInfo.Clear();
        mainInfo.Clear();
        mainFrame.MC_CalAttributeAtUnit();    // first: a weapon shares the hull's aim
        Object.Tell<ICalAttributeAtUnit, int>(0, static (imp, _) =>
        {
            if (imp is not MainFrame) imp.MC_CalAttributeAtUnit();
        });
        mainInfo.Apply(this);
        engineInfo.Apply(this);
        curHp = hp;

        var needsBubble = shieldInfo.shieldEnable && shield == null && unitHideFlag == UnitHideFlag.Normal;
        if (needsBubble) shield = Shield.CreateShield();
        shieldInfo.Apply(shield, this, genericLevel);
        if (needsBubble && shield != null) shield.Init(this);
    }

    // The ship's panel lists these among its skills. The last one also acts: without it nobody dodges.
    void CalcShowOnlySkill()
    {
        ListAsSkill("DefencePenetration", weapon != null && weapon.attackInfo.defencePenetration > 0);
        ListAsSkill("Shield", shieldInfo.shieldEnable);
        ListAsSkill("Dodge", dodge > 0);
    }

    void ListAsSkill(string name, bool hasIt)
    {
        part.skillInfoList.Delete(name);
        if (hasIt) part.skillInfoList.AddForShow(name, part, "");
    }

    void CalcSummaryAttr()
    {
        SummarizeHull();
        if (weapon != null)
        {
            Summary(UnitSummaryAttrType.Dps) = weapon.dps;
            Summary(UnitSummaryAttrType.Dph) = weapon.dph;
        }
        if (armor == null) return;
        Summary(UnitSummaryAttrType.Armor) = armor.armor;
        Summary(UnitSummaryAttrType.ArmorHp) = armor.armorHp;
        Summary(UnitSummaryAttrType.ArmorRps) = armor.armorRps;
    }

    // ---- orders ----

    /// <summary>A one-piece unit aims with its whole body.</summary>
    public override void AimTo(Vector3 dir)
    {
        FaceTo(dir);
        base.AimTo(dir);
    }

    public override void Teleport(Vector2 position, Vector2 face)
    {
        if (inTelport) return;
        Halt();
        Fire(FireControl.Release);
        AimTo(Vector3.Zero);
        AimTarget(null);
        inTelport = true;
        mainFrame.StartTeleport();
        EffectManager.CreateEffect("Teleport", "From", Color.White, style, new Vector3(Object.Position2, 2));
        EffectManager.CreateEffect("Teleport", "To", Color.White, style, new Vector3(position, 2));
        Run(Jump(position, face));
    }

    // The unit shrinks to a spark, and grows again where it lands.
    IEnumerator Jump(Vector2 landing, Vector2 face)
    {
        orignScale = Object.LocalScale;
        var shrinking = Object.ScaleTo(orignScale * 0.1f, 0.3f).Ease(Ease.Linear).Delay(0.3f);
        yield return Wait.Seconds(0.5f);
        shrinking.Kill();
        position = landing;
        rotateZ = KzUtils.DirToAngle(face);
        mainFrame.EndTeleport(landing, face);
        yield return Object.ScaleTo(orignScale, 0.3f).Ease(Ease.Linear);
        inTelport = false;
    }

    // ---- death ----

    protected override void Step()
    {
        if (explosion != null) explosion.Object.Position2 = Object.Position2;
        base.Step();
    }

    // A ship that carries a charge goes up with it.
    protected override bool leavesWreck => Get<AOEHolder>() == null;

    protected override void Explode()
    {
        if (Get<AOEHolder>() is { } charge)
        {
            charge.StartAOE();
            return;
        }
        explosion = model == null ? null : model.UseEffect("Explode");
        if (explosion != null) return;
        var isPlain = unitSize == UnitSize.VeryLarge && Dice.Looks.Range(0, 3) != 0;
        var blast = isPlain ? "VeryLargeSimple" : unitSize.ToString();
        explosion = EffectManager.CreateEffect("Explode", blast, Color.White, style, Object.Position);
    }

    protected override void EndLife()
    {
        base.EndLife();
        StopHullDamage();
        explosion = null;
    }

    // ---- looks ----

    public override void StartHullDamage()
    {
        if (hullDamage != null) return;
        hullDamage = EffectManager.CreateEffect("HullDamage", "", model.color, style, Object.Position, Object);
        if (hullDamage == null) return;
        hullDamage.Object.LocalPosition = new Vector3(0, 0, -0.1f);
        hullDamage.Object.LocalScale = Vector2.One / Object.Scale;
        if (hullDamage.Object.GetBelow<ParticleSystem>() is not { } sparks) return;
        sparks.Radius = boundRadius;
        sparks.Play();
    }

    public override void StopHullDamage()
    {
        if (hullDamage != null) hullDamage.Free();
        hullDamage = null;
    }

    /// <summary>Darkens the unit: shield and lights go out and its hull turns dark. It must not come back from a pool after that.</summary>
    public void BurnOut(float duration)
    {
        if (shield != null) shield.EnableShield(false);
        if (model != null) model.ShowChildEffects(false);
        foreach (var picture in pictures) picture.ColorTo(ash with { A = picture.Color.A }, duration);
    }

    /// <summary>Reveals a unit that was built hidden.</summary>
    public void UnitHideFlag_Show(Camera camera = null) => Reveal(true);
    public void UnitHideFlag_Hide() => Reveal(false);

    void Reveal(bool isShown)
    {
        if (unitHideFlag != UnitHideFlag.Hide || isRevealed == isShown) return;
        isRevealed = isShown;
        ShowBody(isShown);
    }
}
