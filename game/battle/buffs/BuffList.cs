namespace Lampwarden.Game;

/// <summary>The buffs on one unit, in the order in which they came. What they hear of their unit is in BuffList.Events.cs.</summary>
public partial class BuffList
{
    const float sameLevel = 0.01f;

    public readonly List<Buff> buffs = [];

    /// <summary>Whether some buff wants to hear of the attacks that the unit makes, or takes. Then all its buffs are told.</summary>
    public bool hasAttackOnEffect, hasDamageByEffect;

    /// <summary>Raised when the unit's buffs have changed: weapons and skills rebuild their attacks on it.</summary>
    public event Action onBuffChange;

    public Buff Get(string name)
    {
        foreach (var buff in buffs)
            if (buff.buffName == name) return buff;
        return null;
    }

    // ---- joining ----

    /// <summary>Whether a new buff may join. One of the same name and level is renewed instead; a higher one forbids it.</summary>
    public bool CanAddBuffAndRefresh(string buffName, float genericLevel)
    {
        var standing = Get(buffName);
        if (standing == null || standing.multiple) return true;
        var lead = standing.genericLevel - genericLevel;
        if (Math.Abs(lead) >= sameLevel) return lead < 0;
        standing.Refresh();
        return false;
    }

    public void AddBuff(Buff buff)
    {
        var standing = Get(buff.buffName);
        if (standing == null || standing.multiple) buffs.Add(buff);
        else if (standing.genericLevel >= buff.genericLevel) return;
        else
        {
            buffs[buffs.IndexOf(standing)] = buff;
            standing.Cancel();
            standing.Release();
        }
        buff.Start();
        Refresh();
    }

    public void StartOnValid()
    {
        for (var i = 0; i < buffs.Count; i++) buffs[i].Start();
    }

    // ---- time ----

    public void Update()
    {
        var hasChanged = false;
        for (var i = buffs.Count - 1; i >= 0; i--)
        {
            if (i >= buffs.Count) continue;    // a hook has cancelled others
            var buff = buffs[i];
            if (!buff.Update() || !buffs.Remove(buff)) continue;
            buff.Release();
            hasChanged = true;
        }
        if (hasChanged) Refresh();
    }

    public void Refresh()
    {
        CalcBuffs();
        onBuffChange?.Invoke();
    }

    public void CalcBuffs()
    {
        hasAttackOnEffect = hasDamageByEffect = false;
        foreach (var buff in buffs)
        {
            hasAttackOnEffect |= buff.attackOnEffect;
            hasDamageByEffect |= buff.damageByEffect;
        }
    }

    // ---- leaving ----

    public void CancelBuff(Buff buff)
    {
        Drop(buff);
        Refresh();
    }

    public void CancelBuff(string buffName)
    {
        if (Get(buffName) is { } buff) CancelBuff(buff);
    }

    public void CancelBuffWithType(string buffTypeName)
    {
        foreach (var buff in buffs)
        {
            if (buff.buffTypeName != buffTypeName) continue;
            CancelBuff(buff);
            return;
        }
    }

    /// <summary>When a buff has exactly this name: cancels the last buff whose name contains it, or all of them.</summary>
    public void CancelBuffLike(string buffName, bool all)
    {
        if (Get(buffName) == null) return;
        for (var i = buffs.Count - 1; i >= 0; i--)
        {
            if (i >= buffs.Count || !buffs[i].buffName.Contains(buffName)) continue;
            Drop(buffs[i]);
            if (!all) break;
        }
        Refresh();
    }

    /// <summary>Drops all buffs when the unit's life is over, without raising <see cref="onBuffChange"/>.</summary>
    public void Free()
    {
        while (buffs.Count > 0) Drop(buffs[0]);
        hasAttackOnEffect = hasDamageByEffect = false;
    }

    // Out of the list first: a buff whose hook cancels it once more must not enter the pool twice.
    void Drop(Buff buff)
    {
        if (!buffs.Remove(buff)) return;
        buff.Cancel();
        buff.Free(true);
    }
}
