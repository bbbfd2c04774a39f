using System.Security.Cryptography;
using System.Text;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestCollectionOrderer("Lampwarden.Tests.Order", "Lampwarden.Tests")]
[assembly: TestCaseOrderer("Lampwarden.Tests.Order", "Lampwarden.Tests")]

namespace Lampwarden.Tests;

/// <summary>
/// Tests run in the order of their names, the same every time. TEST_ORDER=7 ./test shuffles them, to find those that
/// live on what others have left; the same number gives the same order again.
/// </summary>
public sealed class Order : ITestCollectionOrderer, ITestCaseOrderer
{
    static readonly string seed = Environment.GetEnvironmentVariable("TEST_ORDER");

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> classes) =>
        classes.OrderBy(c => Place(c.DisplayName), StringComparer.Ordinal);

    public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> cases) where T : ITestCase =>
        cases.OrderBy(c => Place(c.DisplayName), StringComparer.Ordinal);

    static string Place(string name) => string.IsNullOrEmpty(seed) ? name : Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(seed + name)));
}
