using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Each place in the fleet goes to the best that is owned for it, as soon as that is levelled as far as the one before.</summary>
sealed class ChoosesFleet : Habit
{
    /// <param name="Line">The best comes last.</param>
    record Place(GenericType Type, int Slot, string[] Line)
    {
        public Kz2GenericSource Holder => Kz2FleetUIEvent.editor.GetInUseSource(Type, Slot);
        public Kz2GenericSource Best => Line.Select(Roster.GetGenericUnit).Last(source => source.isInFleet);
    }

    static readonly Place[] places =
    [
        .. ExpectedPlayer.classes.Select((line, slot) => new Place(GenericType.Unit, slot, line)),
        new(GenericType.Unit, ExpectedPlayer.classes.Length, ["Human_Flash", .. ExpectedPlayer.commanders]),
        new(GenericType.Turret, 0, [.. ExpectedPlayer.turrets.Select(turret => turret.Name)]),
    ];

    static IEnumerable<Place> Changing => places.Where(place => place.Holder != place.Best);

    public static bool Likes(string name) => places.Any(place => place.Line.Contains(name));

    public override int Wishes => Changing.Sum(place => LevelsFleet.PriceUpTo(place.Best, Level));

    public override bool Act()
    {
        if (Changing.FirstOrDefault(place => place.Best.levelBase >= place.Holder.levelBase) is not { } ready)
            return Changing.Any(place => LevelsFleet.Raise(place.Best, Level, Deals.money));

        // As in the editor, two that are both in the fleet change places.
        var (leaving, coming) = (ready.Holder, ready.Best);
        if (Array.Find(places, place => place.Holder == coming) is { } former) Kz2FleetUIEvent.editor.SetUse(former.Type, former.Slot, leaving);
        Kz2FleetUIEvent.editor.SetUse(ready.Type, ready.Slot, coming);
        return true;
    }
}
