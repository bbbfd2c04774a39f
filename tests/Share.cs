using Xunit.Sdk;

namespace Lampwarden.Tests;

/// <summary>
/// One process holds one game, so ./test starts several and deals the tests out like cards: TEST_SHARE=2/4 is the second of four hands.
/// The slow tests of one class thus land in different hands.
/// </summary>
static class Share
{
    public static IEnumerable<IXunitTestCase> Of(IEnumerable<IXunitTestCase> all)
    {
        if (Environment.GetEnvironmentVariable("TEST_SHARE")?.Split('/') is not [var mine, var of]) return all;
        var (hand, hands) = (int.Parse(mine), int.Parse(of));
        return [.. all.OrderBy(test => test.DisplayName, StringComparer.Ordinal).Where((_, place) => place % hands == hand - 1)];
    }
}
