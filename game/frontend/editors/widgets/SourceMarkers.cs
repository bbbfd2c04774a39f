using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Shows an object while something is true of the item.</summary>
public abstract class SourceMarker : Component, IShowSource
{
    public SceneObject tips;

    protected abstract bool AppliesTo(Kz2GenericSource source);

    public void MC_Show(Kz2GenericSource source) => tips.IsOn = !source.isEmpty && AppliesTo(source);
}

public class Kz2GenericInfo_UnlockTips : SourceMarker
{
    protected override bool AppliesTo(Kz2GenericSource source) => !source.isInFleet && source.isReadyForUnlock;
}

/// <summary>Shown while blueprints for the item are still missing.</summary>
public class Kz2GenericInfo_StateLock : SourceMarker
{
    protected override bool AppliesTo(Kz2GenericSource source) => !source.isInFleet && !source.isReadyForUnlock;
}

/// <summary>Shown while the item serves in another fleet than the one that is being edited.</summary>
public class Kz2GenericInfo_FleetUse : SourceMarker
{
    protected override bool AppliesTo(Kz2GenericSource source) => source.player == KzWorldData.player && KzFleetUseEditorUIEvent.IsInOtherUse(source);
}

/// <summary>Shown while the item serves in another cruise fleet than the one that is being edited. No screen uses it at present.</summary>
public class Kz2GenericInfo_InCruise : SourceMarker
{
    protected override bool AppliesTo(Kz2GenericSource source) => KzCruiseFleetUIEvent.dataFleet is { } fleet && source.IsInOtherCruiseUse(fleet);
}

/// <summary>Shown while a lesson holds the ship back, which none does. No screen uses it at present.</summary>
public class Kz2GenericInfo_TutorialStateLock : SourceMarker
{
    public static bool IsLock(Kz2GenericSource source) => false;

    protected override bool AppliesTo(Kz2GenericSource source) => IsLock(source);
}
