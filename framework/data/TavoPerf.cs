using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A setting that outlasts the program. <see cref="Load"/> reads it once with a default, which is never stored;
/// each new value is kept at once.
/// </summary>
public abstract class TavoPerf<T>(string key)
{
    protected T _value;
    protected readonly string _key = key;

    public T value
    {
        get => _value;
        set
        {
            _value = value;
            Save();
        }
    }

    public abstract void Save();
    public abstract void Load(T defaultValue);

    public void Set(T value) => this.value = value;
    public T Get() => _value;

    /// <summary>Sets a value that is not stored and holds until the next <see cref="Load"/>.</summary>
    public void Override(T value) => _value = value;

    public static implicit operator T(TavoPerf<T> setting) => setting._value;
    public static bool operator ==(TavoPerf<T> setting, T value) => EqualityComparer<T>.Default.Equals(setting._value, value);
    public static bool operator !=(TavoPerf<T> setting, T value) => !(setting == value);
    public static bool operator ==(T value, TavoPerf<T> setting) => setting == value;
    public static bool operator !=(T value, TavoPerf<T> setting) => !(setting == value);

    public override bool Equals(object o) => Equals(_value, o is TavoPerf<T> other ? other._value : o);
    public override int GetHashCode() => _value?.GetHashCode() ?? 0;
    public override string ToString() => _value?.ToString();
}

public class TavoPerfInt(string key) : TavoPerf<int>(key)
{
    public override void Save() => Preferences.Set(_key, _value);
    public override void Load(int defaultValue) => _value = Preferences.Int(_key, defaultValue);
}

/// <summary>A decimal number among the preferences. Nothing uses it at present.</summary>
public class TavoPerfFloat(string key) : TavoPerf<float>(key)
{
    public override void Save() => Preferences.Set(_key, _value);
    public override void Load(float defaultValue) => _value = Preferences.Float(_key, defaultValue);
}

public class TavoPerfString(string key) : TavoPerf<string>(key)
{
    public override void Save() => Preferences.Set(_key, _value);
    public override void Load(string defaultValue) => _value = Preferences.Text(_key, defaultValue);
}

public class TavoPerfBool(string key) : TavoPerf<bool>(key)
{
    public override void Save() => Preferences.Set(_key, _value ? 1 : 0);
    public override void Load(bool defaultValue) => _value = Preferences.Int(_key, defaultValue ? 1 : 0) == 1;
}

public class TavoPerfEnum<T>(string key) : TavoPerf<T>(key) where T : struct, Enum
{
    public override void Save() => Preferences.Set(_key, Convert.ToInt32(_value));
    public override void Load(T defaultValue) => _value = (T)Enum.ToObject(typeof(T), Preferences.Int(_key, Convert.ToInt32(defaultValue)));
}
