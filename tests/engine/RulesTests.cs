using Lampwarden.Engine;
using Lampwarden.Rules;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Lampwarden.Tests.Engine;

public class RulesTests
{
    [Fact]
    public async Task The_compiler_finds_every_way_round_the_test_for_destroyed_objects()
    {
        const string code = """
            using Lampwarden.Engine;
            namespace Lampwarden.Game;
            interface ITarget { string Name { get; } }
            interface IPlain { }
            class Ship : Component, ITarget
            {
                Ship wing; SceneObject thing; ITarget target; IPlain plain; string text;
                void Test()
                {
                    _ = wing is null;               // wrong
                    _ = thing is not null;          // wrong
                    _ = wing?.Name;                 // wrong
                    _ = wing ?? this;               // wrong
                    wing ??= this;                  // wrong
                    if (wing is { } w) { }          // wrong
                    _ = target == null;             // wrong
                    _ = wing == null || thing != null || Mortal.Alive(target);
                    _ = plain == null || text is null || text?.Length > 0;
                    _ = thing.Get<Ship>()?.Name;
                    if (target is Ship other) { }
                }
            }
            """;
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")).Split(Path.PathSeparator)
            .Where(p => Path.GetFileName(p).StartsWith("System.") || p == typeof(Mortal).Assembly.Location)
            .Select(p => MetadataReference.CreateFromFile(p));
        var compilation = CSharpCompilation.Create("Lampwarden.Sample", [CSharpSyntaxTree.ParseText(code)],
            references, new(OutputKind.DynamicallyLinkedLibrary));
        Assert.DoesNotContain(compilation.GetDiagnostics(), d => d.Severity == DiagnosticSeverity.Error);

        var found = await compilation.WithAnalyzers([new DestroyedIsNull()]).GetAnalyzerDiagnosticsAsync();
        var wrong = code.Split('\n').Index().Where(l => l.Item.Contains("// wrong")).Select(l => l.Index);
        Assert.Equal(wrong, found.Select(d => d.Location.GetLineSpan().StartLinePosition.Line).Order());
    }
}
