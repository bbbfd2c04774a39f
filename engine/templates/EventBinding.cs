using System.Reflection;

namespace Lampwarden.Engine;

/// <summary>An event that a content file has tied to a public method of a component.</summary>
readonly record struct EventBinding(Member Event, Component Target, MethodInfo Method)
{
    public void Subscribe(Component owner) => Event.Subscribe(owner, MakeHandler());

    Delegate MakeHandler()
    {
        var parameters = Event.Type.GetMethod("Invoke")!.GetParameters();
        if (parameters.Length == 0 || Method.GetParameters().Length > 0) return Method.CreateDelegate(Event.Type, Target);
        // The event passes a value that the method does not take.
        var deaf = typeof(Deaf<>).MakeGenericType(parameters[0].ParameterType);
        return Delegate.CreateDelegate(Event.Type, Activator.CreateInstance(deaf, Method.CreateDelegate<Action>(Target))!, "Hear");
    }

    sealed class Deaf<T>(Action call)
    {
        public void Hear(T ignored) => call();
    }
}
