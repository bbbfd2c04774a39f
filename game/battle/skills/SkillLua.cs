namespace Lampwarden.Game;

/// <summary>
/// A skill written as a script under "Skill/". Each hook calls the script's function of its name with the skill, if there is one.
/// It takes no exclusive lock.
/// </summary>
public class SkillLua : Skill
{
    readonly LuaFunction funcOnStartCast, funcOnEndCast, funcOnCasting, funcOnUpdate, funcOnBuffChange;

    public SkillLua(string clazz)
    {
        lua = ScriptedKind.New("Skill", clazz);
        funcOnStartCast = Function(nameof(OnStartCast));
        funcOnEndCast = Function(nameof(OnEndCast));
        funcOnCasting = Function(nameof(OnCasting));
        funcOnUpdate = Function(nameof(OnUpdate));
        funcOnBuffChange = Function(nameof(OnBuffChange));
    }

    /// <summary>The script's own object; null when it gave none, and after the skill is deleted.</summary>
    public LuaTable lua { get; private set; }

    LuaFunction Function(string hook) => lua?.GetFunction(hook);

    void Call(LuaFunction function)
    {
        if (lua != null) function?.Call(lua, this);
    }

    protected override void OnNew() => Call(Function(nameof(OnNew)));
    protected override void OnInit() => Call(Function(nameof(OnInit)));
    protected override void OnFree() => Call(Function(nameof(OnFree)));
    // A script shows its animation and effect when it chooses to.
    protected override void ShowUse() { }

    protected override void OnStartCast() => Call(funcOnStartCast);
    protected override void OnEndCast() => Call(funcOnEndCast);
    protected override void OnBuffChange() => Call(funcOnBuffChange);

    protected override void OnDelete()
    {
        Call(Function(nameof(OnDelete)));
        lua = null;
    }

    protected override bool OnCasting()
    {
        if (!base.OnCasting()) return false;
        return lua == null || funcOnCasting == null || funcOnCasting.Invoke<bool>(lua, this);
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        Call(funcOnUpdate);
    }
}
