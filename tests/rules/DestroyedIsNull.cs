using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Lampwarden.Rules;

/// <summary>
/// A destroyed engine object equals null, but only for == and !=. This finds the ways round them: <c>is null</c>,
/// <c>?.</c>, <c>??</c>, and == on an interface that components implement.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedIsNull : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor rule = new("LW0001", "Destroyed objects equal null",
        "A destroyed {0} passes this test; {1}", "Engine", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            if (start.Compilation.GetTypeByMetadataName("Lampwarden.Engine.Mortal") is not { } mortal) return;
            var interfaces = new Lazy<HashSet<ISymbol>>(() => InterfacesOfMortals(start.Compilation, mortal));
            start.RegisterOperationAction(check => Check(check, mortal, interfaces), OperationKind.ConditionalAccess,
                OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.IsPattern, OperationKind.Binary);
        });
    }

    static void Check(OperationAnalysisContext context, INamedTypeSymbol mortal, Lazy<HashSet<ISymbol>> interfaces)
    {
        var tested = context.Operation switch
        {
            IConditionalAccessOperation access => access.Operation,
            ICoalesceOperation coalesce => coalesce.Value,
            ICoalesceAssignmentOperation assignment => assignment.Target,
            IIsPatternOperation test when TestsOnlyForNull(test.Pattern) => test.Value,
            IBinaryOperation { OperatorMethod: null, OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } equals =>
                IsNull(equals.RightOperand) ? equals.LeftOperand : IsNull(equals.LeftOperand) ? equals.RightOperand : null,
            _ => null,
        };
        while (tested is IConversionOperation { IsImplicit: true } conversion) tested = conversion.Operand;
        if (tested?.Type is not { } type || IsSearch(tested, mortal)) return;
        if (IsBelow(type, mortal)) Report("compare it with == null");
        else if (type.TypeKind == TypeKind.Interface && interfaces.Value.Contains(type.OriginalDefinition)) Report("ask Mortal.Alive");

        void Report(string advice) => context.ReportDiagnostic(Diagnostic.Create(rule, context.Operation.Syntax.GetLocation(), type.Name, advice));
    }

    // What the engine has just looked up is alive, or really null.
    static bool IsSearch(IOperation value, INamedTypeSymbol mortal) =>
        value is IInvocationOperation call && SymbolEqualityComparer.Default.Equals(call.TargetMethod.ContainingAssembly, mortal.ContainingAssembly);

    static bool TestsOnlyForNull(IPatternOperation pattern) => pattern switch
    {
        INegatedPatternOperation not => TestsOnlyForNull(not.Pattern),
        IConstantPatternOperation constant => IsNull(constant.Value),
        IRecursivePatternOperation any => any.DeconstructionSubpatterns.IsEmpty && any.PropertySubpatterns.IsEmpty,
        _ => false,
    };

    static bool IsNull(IOperation value) => value.ConstantValue is { HasValue: true, Value: null };

    static bool IsBelow(ITypeSymbol? type, ITypeSymbol ancestor)
    {
        if (type is ITypeParameterSymbol parameter) return parameter.ConstraintTypes.Any(c => IsBelow(c, ancestor));
        for (; type != null; type = type.BaseType)
            if (SymbolEqualityComparer.Default.Equals(type, ancestor)) return true;
        return false;
    }

    static HashSet<ISymbol> InterfacesOfMortals(Compilation compilation, INamedTypeSymbol mortal)
    {
        var found = new HashSet<ISymbol>(SymbolEqualityComparer.Default);
        var open = new Stack<INamespaceOrTypeSymbol>();
        open.Push(compilation.GlobalNamespace.GetNamespaceMembers().First(n => n.Name == "Lampwarden"));
        while (open.Count > 0)
        {
            var at = open.Pop();
            foreach (var member in at.GetMembers().OfType<INamespaceOrTypeSymbol>()) open.Push(member);
            if (at is not INamedTypeSymbol { TypeKind: TypeKind.Class } type || !IsBelow(type, mortal)) continue;
            foreach (var face in type.AllInterfaces)
                if (face.ContainingAssembly?.Name.StartsWith("Lampwarden") == true) found.Add(face.OriginalDefinition);
        }
        return found;
    }
}
