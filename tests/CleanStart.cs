using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Lampwarden.Tests.CleanStart", "Lampwarden.Tests")]

namespace Lampwarden.Tests;

/// <summary>
/// Each test finds an empty stage, an empty data folder, clocks at 0 and the same dice, whatever the one before has left.
/// What a class prepares for all its tests in a fixture must therefore not be in a scene.
/// </summary>
public sealed class CleanStart(IMessageSink diagnostics) : XunitTestFramework(diagnostics)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(assembly, sources, diagnostics)
    {
        protected override void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            options.SetValue("xunit.execution.SynchronousMessageReporting", true);    // or a start would be reported when the test is long over
            base.RunTestCases(Share.Of(cases), new Doorkeeper(results), options);
        }
    }

    sealed class Doorkeeper(IMessageSink results) : LongLivedMarshalByRefObject, IMessageSink
    {
        readonly string[] content = [.. Resources.Roots];
        readonly TextWriter output = Log.Output;
        TempFolder home = new();

        public bool OnMessage(IMessageSinkMessage message)
        {
            if (message is ITestClassStarting && !Resources.Roots.SequenceEqual(content)) Resources.SetRoots(content);
            if (message is ITestClassStarting or ITestStarting) Clean();
            if (message is ITestAssemblyFinished) home.Dispose();
            return results.OnMessage(message);
        }

        void Clean()
        {
            Scene.GiveUpLoads();
            foreach (var thing in Scene.All.SelectMany(scene => scene.Roots).ToArray()) thing.Destroy();
            TavoTimeScaleManager.Clear(1);
            TavoPauseManager.Clear(false);
            TavoSavingFile.saveSlotName = "";
            TavoLog.level = TavoLogLevel.Debug2;
            TavoURConfig.devMode = false;
            Lampwarden.Game.ServerState.cruiseSettle = false;
            Log.Output = output;
            GameLoop.Rewind(seed: 1);
            if (Directory.EnumerateFileSystemEntries(home.Path).Any())
            {
                home.Dispose();
                home = new TempFolder();
            }
            DataFolder.Path = home.Path;
        }
    }
}
