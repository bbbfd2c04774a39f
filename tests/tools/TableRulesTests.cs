using Lampwarden.Engine;
using Lampwarden.Tools;

namespace Lampwarden.Tests.Tools;

public class TableRulesTests
{
    readonly Mistakes mistakes = new();

    string Written(string rules)
    {
        using var stream = new MemoryStream(System.Text.Encoding.UTF8.GetBytes($"<Tables>{rules}</Tables>"));
        var made = new TableRules(XmlNode.Parse(stream, "Rules.xml"), mistakes).Write().Single();
        Assert.Equal("Data/X", made.Path);
        return string.Join(' ', made.Document.Children.Select(c => $"{c.Name}({string.Join(',', c.Values.Select(v => v.Name + "=" + v.Text))})"));
    }

    [Theory]
    [InlineData("<Each n='2..4'><A v='{n * n}'/></Each>", "A(v=4) A(v=9) A(v=16)")]
    [InlineData("<Each n='1..3' word='x y'><A v='{word}{n / 2}'/></Each>", "A(v=x0.5) A(v=y1) A(v=x1.5)")]
    [InlineData("<Each n='1..4'><A if='n % 2 = 0' v='{n}'/></Each>", "A(v=2) A(v=4)")]
    [InlineData("<Each n='1 2'><Each n='{n * 10} 5'><A v='{n}'/></Each></Each>", "A(v=10) A(v=5) A(v=20) A(v=5)")]
    [InlineData("<Use name='Two' words='a b'/><B/>", "A(v=a) A(v=b) B()")]
    public void Patterns_become_rows(string pattern, string rows) =>
        Assert.Equal(rows,
            Written(
                $"<Table path='Data/X'><Root>{pattern}</Root></Table><Shared name='Two'><Each word='{{words}}'><A v='{{word}}'/></Each></Shared>"));

    [Fact]
    public void Mistakes_have_their_place()
    {
        Written("<Table path='Data/X'><Root>\n<A v='{1 +}'/>\n<Use name='Tow'/></Root></Table><Shared name='Two'/>");
        Assert.Equal(2, mistakes.Lines.Count);
        Assert.StartsWith("Rules.xml:2  {1 +}: ", mistakes.Lines[0]);
        Assert.Equal("Rules.xml:3  Shared \"Tow\" is unknown. Did you mean \"Two\"?", mistakes.Lines[1]);
    }
}
