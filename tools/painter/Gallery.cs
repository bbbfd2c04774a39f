namespace Lampwarden.Tools;

/// <summary>Painted pictures, by the orders that they were painted for.</summary>
sealed class Gallery
{
    readonly RecipeBook book;
    readonly float density;
    readonly Dictionary<Order, string> digests;
    readonly Cache cache = new("art");

    public Gallery(RecipeBook book, float density)
    {
        this.book = book;
        this.density = density;
        digests = book.Orders.ToDictionary(order => order, order => book.Digest(order, density));
    }

    /// <summary>The digest of an order's picture; two orders that come to the same picture share it.</summary>
    public string Digest(Order order) => digests[order];

    public Picture this[Order order]
    {
        get
        {
            var file = cache.FileOf(digests[order]);
            if (!File.Exists(file)) return Picture.Unpainted;
            using var stream = File.OpenRead(file);
            return Picture.Read(stream);
        }
    }

    /// <summary>Paints what is missing, or all of it anew, and returns how many that were. Throws all faults of the recipes at once.</summary>
    public int Paint(IEnumerable<Order> orders, bool again = false) =>
        cache.Fill(orders.OrderByDescending(order => order.Recipe.Size), Digest, order => Painters.Paint(order, book, density).Write, again);

    public void ForgetOld() => cache.ForgetOld(digests.Values);
}
