namespace Lampwarden.Framework;

/// <summary>Lets an action run at most once in a set time. Its owner tells it the time; in automatic mode the action runs by itself.</summary>
public class TavoCooldown
{
    float _cdTimer, _cd;
    Action _action;
    bool _autoAction;

    public TavoCooldown(float cd, Action action) => Set(cd, action);

    public void Set(float cd, Action action)
    {
        _cd = cd;
        _action = action;
        _cdTimer = 0;
    }

    public void SetAuto(bool autoAction) => _autoAction = autoAction;

    public TavoCooldown Update(float deltaTime)
    {
        if (_cdTimer > 0) _cdTimer -= deltaTime;
        if (_autoAction && _cdTimer <= 0) return Do();
        if (_cdTimer < 0) _cdTimer = 0;
        return this;
    }

    public TavoCooldown Do() => Do(_action);

    public TavoCooldown Do(Action action)
    {
        if (_cdTimer > 0) return this;
        action?.Invoke();
        _cdTimer = _cd;
        return this;
    }
}

/// <summary>Several cooldowns in one object, told apart by their numbers from 0 up. Nothing uses it at present.</summary>
public class TavoCooldownMulti
{
    readonly List<TavoCooldown> slots = [];

    public void Set(int slot, float cd, Action action) => Slot(slot).Set(cd, action);
    public void SetAuto(int slot, bool autoAction) => Slot(slot).SetAuto(autoAction);

    public void OnUpdate(float deltaTime)
    {
        foreach (var slot in slots) slot.Update(deltaTime);
    }

    public void Do(int slot) => slots[slot].Do();
    public void Do(int slot, Action action) => slots[slot].Do(action);

    TavoCooldown Slot(int slot)
    {
        while (slots.Count <= slot) slots.Add(new TavoCooldown(0, null));
        return slots[slot];
    }
}
