namespace Lampwarden.Game;

/// <summary>The hooks of one skill or buff that have failed. A hook that fails in every frame is logged once.</summary>
struct HookFailures
{
    HashSet<string> hooks;

    public bool IsFirst(string hook) => (hooks ??= []).Add(hook);
}
