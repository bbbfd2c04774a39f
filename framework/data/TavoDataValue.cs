namespace Lampwarden.Framework;

/// <summary>A value that remembers how it was last saved, so that a record knows whether it has changed.</summary>
public class TavoDataValue<T>
{
    T _value, _old;

    public TavoDataValue() { }
    public TavoDataValue(T v) => init = v;

    public T value { get => _value; set => _value = value; }
    public T init { set => _value = _old = value; }
    public T old => _old;
    public bool isChange => !EqualityComparer<T>.Default.Equals(_old, _value) || OtherKind(_old, _value);

    public void Save() => _old = _value;

    // Two dates of the same instant may still mean different things: one local, one universal.
    static bool OtherKind(T a, T b) => a is DateTime x && b is DateTime y && x.Kind != y.Kind;

    public static implicit operator T(TavoDataValue<T> data) => data._value;

    public override string ToString() => _value.ToString();
    public override int GetHashCode() => _value.GetHashCode();
    public override bool Equals(object other) => _value.Equals(other);
}
