namespace Lampwarden.Game;

/// <summary>The player's standing with the League: his VIP level and the contracts he holds.</summary>
public class DataTopUp
{
    public int vipLevel;
    public bool contract1, contract2;
}
