namespace Lampwarden.Game;

/// <summary>
/// The numbers of a skill by name: final ones, and when a text asks for details, where each came from.
/// </summary>
public class SkillAttr
{
    public const int CooldownFactor = 100;

    public Param info = new();
    public readonly Dictionary<string, float> attr = [];
    public readonly Dictionary<string, float> attrBase = [];
    public readonly Dictionary<string, float> attrBase1 = [];
    public readonly Dictionary<string, float> attrLevelUp1 = [];
    public readonly Dictionary<string, float> attrStarUp1 = [];
    public readonly Dictionary<string, float> attrLevelUp = [];
    public readonly Dictionary<string, float> attrStarUp = [];

    public float Get(string key, float defaultValue) => attr.GetValueOrDefault(key, defaultValue);
    public float GetBase(string key) => attrBase.GetValueOrDefault(key);
    public float GetBase1(string key) => attrBase1.GetValueOrDefault(key);
    public float GetLevelUp1(string key) => attrLevelUp1.GetValueOrDefault(key);
    public float GetStarUp1(string key) => attrStarUp1.GetValueOrDefault(key);
    public float GetLevelUp(string key) => attrLevelUp.GetValueOrDefault(key);
    public float GetStarUp(string key) => attrStarUp.GetValueOrDefault(key);
}
