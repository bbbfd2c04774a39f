using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Stands where an outside service for statistics would. What it is told goes to the debug log and no further.</summary>
public class AnalyticsService
{
    public virtual string DeviceInfo => Device.Model;

    public virtual Task<string> CheckDependencies() => Task.FromResult("Available");

    public void Start(params string[] keys) => Note("start", string.Join(", ", keys));
    public void Set(string option, object value) => Note("set", $"{option}={value}");

    /// <param name="step">"start", "finish" or "fail".</param>
    public void Level(string step, string levelName) => Note("level " + step, levelName);

    public void Send(string name, Dictionary<string, string> values) =>
        Note(name, string.Join(", ", values.Select(value => $"{value.Key}={value.Value}")));
    public void Send(string name, TavoAnalyticsParameter[] values) => Note(name, string.Join(", ", values.Select(value => $"{value.name}:{value}")));

    protected virtual void Note(string what, string details) => TavoLog.MDebug2(nameof(AnalyticsService), $"{what}({details})");
}
