namespace Lampwarden.Engine;

/// <summary>Calls the hooks: who wakes, who sleeps, who ends, and in which order.</summary>
internal static class Life
{
    static readonly Stack<List<Component>> spareLists = [];
    static readonly List<Component> awaitingStart = [];
    static readonly Roster frames = new(isLate: false);
    static readonly Roster lates = new(isLate: true);
    static long serial;

    // ---- waking ----

    /// <summary>Brings the object and all below it in line with their flags and calls the hooks that follow.</summary>
    public static void FollowActivity(SceneObject thing)
    {
        if (thing.IsActive == thing.ShouldBeActive) return;
        var components = Borrow();
        if (thing.IsActive)
        {
            Deactivate(thing, components);
            foreach (var component in components) Disable(component);
        }
        else
        {
            Activate(thing, components);
            WakeTogether(components);
        }
        GiveBack(components);
    }

    /// <summary>All that stands in a new scene wakes together.</summary>
    public static void Wake(Scene scene)
    {
        var components = Borrow();
        foreach (var root in scene.Roots) Activate(root, components);
        WakeTogether(components);
        GiveBack(components);
    }

    static void Activate(SceneObject thing, List<Component> woken)
    {
        if (!thing.ShouldBeActive) return;
        thing.IsActive = true;
        woken.AddRange(thing.ComponentList);
        foreach (var child in thing.ChildList) Activate(child, woken);
    }

    static void Deactivate(SceneObject thing, List<Component> asleep)
    {
        if (!thing.IsActive) return;
        thing.IsActive = false;
        asleep.AddRange(thing.ComponentList);
        foreach (var child in thing.ChildList) Deactivate(child, asleep);
    }

    // First Created for all, then Enabled for all. A Created hook may switch things off again: they wait.
    static void WakeTogether(List<Component> components)
    {
        OrderChanged();    // sleepers are not counted
        SortByOrder(components);
        foreach (var component in components) Create(component);
        foreach (var component in components) Enable(component);
    }

    /// <summary>A component was added to a living object.</summary>
    public static void Wake(Component component)
    {
        Create(component);
        Enable(component);
    }

    static void Create(Component component)
    {
        if (component.WasCreated || component.IsDestroyed || !component.Object.IsActive) return;
        component.WasCreated = true;
        component.Serial = ++serial;
        try { component.CallCreated(); }
        catch (Exception error) { Report(component, error); }
    }

    static void Enable(Component component)
    {
        if (component.IsRunning || !component.WasCreated || component.IsDestroyed || !component.On || !component.Object.IsActive) return;
        component.IsRunning = true;
        if (component.Kind.HasFrame) frames.Add(component);
        if (component.Kind.HasLate) lates.Add(component);
        if (!component.WasStarted && !component.AwaitsStart)
        {
            component.AwaitsStart = true;
            awaitingStart.Add(component);
        }
        try { component.CallEnabled(); }
        catch (Exception error) { Report(component, error); }
    }

    static void Disable(Component component)
    {
        if (!component.Object.IsActive) Routine.StopAll(component);
        if (!component.IsRunning) return;
        component.IsRunning = component.IsDueForFrame = component.IsDueForLate = false;
        try { component.CallDisabled(); }
        catch (Exception error) { Report(component, error); }
    }

    public static void FollowSwitch(Component component)
    {
        if (component.On) Enable(component);
        else Disable(component);
    }

    /// <summary>Start hooks run until nobody waits: what they create is started, too.</summary>
    public static void StartPending()
    {
        while (awaitingStart.Count > 0)
        {
            var pending = Borrow();
            pending.AddRange(awaitingStart);
            awaitingStart.Clear();
            SortByOrder(pending);
            foreach (var component in pending)
            {
                component.AwaitsStart = false;
                if (!component.IsRunning || component.WasStarted) continue;
                component.WasStarted = true;
                try { component.CallStart(); }
                catch (Exception error) { Report(component, error); }
            }
            GiveBack(pending);
        }
    }

    public static void CallFrames() => frames.Walk();
    public static void CallLates() => lates.Walk();

    // ---- ending ----

    public static void End(SceneObject thing)
    {
        if (thing.IsActive)
        {
            var asleep = Borrow();
            Deactivate(thing, asleep);
            foreach (var component in asleep) Disable(component);
            GiveBack(asleep);
        }
        if (thing.IsDestroyed) return;    // by one of its own hooks
        var below = new List<SceneObject>();
        Gather(thing, below);
        foreach (var each in below)
            foreach (var component in each.ComponentList.ToArray()) Bury(component);
        thing.Detach();
        foreach (var each in below) each.IsDestroyed = true;
    }

    public static void End(Component component)
    {
        if (component.IsRunning) Disable(component);
        if (component.IsDestroyed) return;
        Bury(component);
        component.Object.ComponentList.Remove(component);
    }

    static void Bury(Component component)
    {
        if (component.IsDestroyed) return;
        Routine.StopAll(component);
        if (component.WasCreated)
        {
            try { component.CallDestroyed(); }
            catch (Exception error) { Report(component, error); }
        }
        component.Leave();
        component.IsDestroyed = true;
    }

    static void Gather(SceneObject thing, List<SceneObject> all)
    {
        all.Add(thing);
        foreach (var child in thing.ChildList) Gather(child, all);
    }

    // ---- everybody ----

    public static void TellPaused(bool isPaused) => TellAll(c => c.CallPaused(isPaused));
    public static void TellQuit() => TellAll(c => c.CallQuit());

    static void TellAll(Action<Component> call)
    {
        var all = new List<Component>();
        foreach (var scene in Scene.All.ToArray())
            foreach (var root in scene.Roots) root.AllBelow(all);
        SortByOrder(all);
        foreach (var component in all)
        {
            if (component.IsDestroyed) continue;
            try { call(component); }
            catch (Exception error) { Report(component, error); }
        }
    }

    /// <summary>The stage finds anew which object comes before which.</summary>
    public static void OrderChanged() => HierarchyVersion++;
    public static int HierarchyVersion { get; private set; }

    public static void Report(Component component, Exception error) => Log.Exception(error, component.ToString());

    // Stable, and nearly always sorted already.
    static void SortByOrder(List<Component> components)
    {
        for (var i = 1; i < components.Count; i++)
        {
            var moved = components[i];
            var j = i;
            for (; j > 0 && components[j - 1].Kind.Order > moved.Kind.Order; j--) components[j] = components[j - 1];
            components[j] = moved;
        }
    }

    // Hooks may wake others while a list is walked, so each call has its own; the lists themselves are used again.
    static List<Component> Borrow() => spareLists.TryPop(out var list) ? list : [];
    static void GiveBack(List<Component> list)
    {
        list.Clear();
        spareLists.Push(list);
    }
}
