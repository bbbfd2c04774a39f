namespace Lampwarden.Game;

/// <summary>An event that is a script in Lua/MissionEvent. Whatever function the script lacks does nothing.</summary>
public class MELua : MissionEvent
{
    public readonly string clazz;

    readonly LuaFunction funcOnStart, funcOnUpdate, funcQuestCompleteTest, funcGetBossCount;

    /// <summary>The script's object; null when the script has no such class, and after the battle has stopped.</summary>
    LuaTable tableObject;

    public MELua(string clazz)
    {
        this.clazz = clazz;
        var host = TavoLuaManager.instance;
        if (host.CheckFile("MissionEvent/" + clazz)) host.DoFile("MissionEvent/" + clazz);
        tableObject = host.CreateLuaObject(clazz);
        funcOnStart = tableObject?.GetFunction(nameof(OnStart));
        funcOnUpdate = tableObject?.GetFunction(nameof(OnUpdate));
        funcQuestCompleteTest = tableObject?.GetFunction(nameof(QuestCompleteTest));
        funcGetBossCount = tableObject?.GetFunction(nameof(GetBossCount));
    }

    LuaFunction Living(LuaFunction function) => tableObject == null ? null : function;

    public override void OnStart(KzMissionList.Mission mission, string paramStr) => Living(funcOnStart)?.Call(tableObject, mission, paramStr);
    public override void OnUpdate() => Living(funcOnUpdate)?.Call(tableObject);
    public override int GetBossCount() => Living(funcGetBossCount)?.Invoke<int>(tableObject) ?? 0;
    public override void OnGamePause(bool pause) => tableObject?.GetFunction(nameof(OnGamePause))?.Call(tableObject);

    public override bool QuestCompleteTest(MissionQuestType questType, int param) =>
        Living(funcQuestCompleteTest)?.Invoke<bool>(tableObject, questType, param) ?? false;

    public override void OnGameStop()
    {
        var script = tableObject;
        tableObject = null;
        script?.GetFunction(nameof(OnGameStop))?.Call(script);
    }

    public override string ToString() => ScriptedKind.Prefix + clazz;
}
