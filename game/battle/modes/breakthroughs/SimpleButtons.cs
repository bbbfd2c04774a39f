using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A button of a breakthrough. A tap uses it; holding it decides whether it acts by itself whenever it is ready.</summary>
public abstract class AutoCastButton : Component, IPointerDown, IPointerUp
{
    const float longPress = 0.5f, flashTime = 0.2f, dimShare = 0.45f;
    protected static readonly Color waitingMask = new(0.15f, 0.15f, 0.15f, 0.85f);

    public Image imageIcon, imageLight, imageFrame, imageMask;
    public SceneObject goAutoCast;
    public Sprite spriteNormal, spriteNoPoint, spriteHighlight;

    /// <summary>Whether the button acts by itself. The choice outlasts the battle.</summary>
    public TavoPerfBool autoCast { get; private set; }

    Press press;
    bool lastReadyState;

    /// <returns>The key of what the player is told when it cannot be done; null when it was.</returns>
    protected abstract string Use();

    protected virtual void ShowAutoCast() => goAutoCast.IsOn = autoCast;

    protected void Init(Sprite icon, string autoCastKey)
    {
        imageIcon.Sprite = icon;
        imageLight.Alpha = 0;
        autoCast = new TavoPerfBool(autoCastKey);
        autoCast.Load(false);
        ShowAutoCast();
    }

    public void OnPointerDown(PointerEvent data) => press.Begin();

    public void OnPointerUp(PointerEvent data)
    {
        if (press.WasHeld(longPress))
        {
            autoCast.value = !autoCast;
            ShowAutoCast();
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        }
        else if (!KzBattle.isGameStop)
        {
            var refusal = Use();
            if (refusal != null) TavoMsgScrollManager.ShowSceneMsgWithKey(refusal);
            KzAudioPlayer.PlayOneShot(refusal == null ? KzAudio.UIUnitAdd : KzAudio.UIError);
        }
    }

    /// <summary>Shows the button's state. It flashes when it becomes ready and needs the player.</summary>
    protected void Show(bool isReady, Sprite frame, Color mask, float covered)
    {
        imageFrame.Sprite = frame;
        imageMask.Color = mask;
        imageMask.FillAmount = isReady ? 0 : covered;
        imageIcon.Alpha = isReady || mask != waitingMask ? 1 : dimShare;
        if (isReady && !lastReadyState && !autoCast) imageLight.FadeTo(1, flashTime).Loop(LoopKind.BackAndForth, 2);
        lastReadyState = isReady;
    }
}

/// <summary>Launches a squadron.</summary>
public class KzBattleSimpleUnitButton : AutoCastButton
{
    /// <summary>How many ships a launch brings.</summary>
    public Text textCount;

    KzBattleSimplePlayerBuild building;
    int unitIdx;

    public void Init(KzBattleSimplePlayerBuild building, int idx)
    {
        this.building = building;
        unitIdx = idx;
        var build = building.unitBuildList[idx];
        textCount.Content = "x" + build.count;
        Init(KzUIUtils.LoadSprite("GUI/UnitIcon", build.unitInfo.name), "KzAutoCastUnit_" + idx);
    }

    protected override string Use()
    {
        if (!building.IsReady(unitIdx)) return "SkillNoReady";
        building.CreateUnit(unitIdx);
        return null;
    }

    protected override void Frame()
    {
        if (building == null) return;
        var isReady = building.IsReady(unitIdx);
        Show(isReady, isReady ? spriteNormal : spriteNoPoint, waitingMask, building.GetCooldownProgress(unitIdx));
        if (isReady && autoCast) building.CreateUnit(unitIdx);
    }
}

/// <summary>Casts a flagship's skill.</summary>
public class KzBattleSimpleCustomUnitSkillButton : AutoCastButton
{
    static readonly Color castingMask = new(1, 1, 0, 0.4f), triggeredMask = new(0, 0.8f, 1, 0.4f);

    Skill skill;

    public void Init(Skill skill)
    {
        this.skill = skill;
        Init(IconCacheManager.SkillIcon(skill.name), "KzAutoCastSkill_" + skill.name);
    }

    protected override void ShowAutoCast()
    {
        base.ShowAutoCast();
        skill.autoCast = autoCast;
    }

    protected override string Use()
    {
        if (skill.GetSkillState() != SkillState.Ready) return "SkillNoReady";
        return skill.Cast() ? null : "SkillNoTarget";
    }

    protected override void Frame()
    {
        if (skill == null) return;
        var state = skill.GetSkillState();
        var (frame, mask) = state switch
        {
            SkillState.Ready => (spriteNormal, waitingMask),
            SkillState.Cooldown => (spriteNoPoint, waitingMask),
            _ => (spriteHighlight, skill.mode is SkillMode.Active or SkillMode.Passive ? castingMask : triggeredMask),
        };
        Show(state == SkillState.Ready, frame, mask, skill.GetLeftRatio());
    }
}
