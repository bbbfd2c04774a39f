namespace Lampwarden.Game;

/// <summary>Records by their numbers: the one with number n lies at place n. Where there is none, the place is empty.</summary>
public class NumberedList<T> : List<T> where T : class
{
    // Numbers come from servers, and with other players' data. A wild one would eat the memory.
    const int highest = 10000;

    public void Put(int id, T record)
    {
        if (id is < 0 or > highest) throw new InvalidDataException($"{id} is no number for a record.");
        Reach(id);
        this[id] = record;
    }

    /// <summary>Puts a record at its number. A number that is taken already is a fault.</summary>
    public void PutNew(int id, T record)
    {
        if (At(id) != null) throw new InvalidDataException($"There are two of number {id}.");
        Put(id, record);
    }

    /// <summary>Makes sure that there is a place for this number.</summary>
    public void Reach(int id)
    {
        while (Count <= id) Add(null);
    }

    public T At(int id) => id >= 0 && id < Count ? this[id] : null;

    /// <summary>The first empty place, or the one after the end.</summary>
    public int FreePlace(int from)
    {
        while (At(from) != null) from++;
        return from;
    }
}
