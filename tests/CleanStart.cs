using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Lampwarden.Tests.CleanStart", "Lampwarden.Tests")]

namespace Lampwarden.Tests;

/// <summary>
/// Each test finds an empty stage, an empty data folder, clocks at 0 and the same dice, whatever the one before has left.
/// What a class prepares for all its tests in a fixture must therefore not stand in a scene.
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
            options.SetValue("xunit.execution.SynchronousMessageReporting", true);    // or the news of a start would come when the test is long over
            base.RunTestCases(Share.Of(cases), new Doorkeeper(results), options);
        }
    }

    // A busy machine may need long for the half minute of work that the slowest test is. A loop without end works on, and is found sooner.
    static readonly TimeSpan longestWork = TimeSpan.FromMinutes(3), untilLook = TimeSpan.FromSeconds(30);
    const int mostLooks = 40;

    // ./test reads here which test a run that ended early was in, whatever has ended it.
    static readonly string noteOfCurrent = Environment.GetEnvironmentVariable("TEST_NOTE");

    sealed class Doorkeeper(IMessageSink results) : LongLivedMarshalByRefObject, IMessageSink
    {
        readonly string[] content = [.. Resources.Roots];
        readonly TextWriter output = Log.Output;
        readonly Timer patience = new(_ => Look());
        static string current;
        static TimeSpan workBefore;
        static int looks;
        TempFolder home = new();

        public bool OnMessage(IMessageSinkMessage message)
        {
            if (message is ITestClassStarting && !Resources.Roots.SequenceEqual(content)) Resources.SetRoots(content);
            if (message is ITestClassStarting or ITestStarting) Clean();
            if (message is ITestStarting start)
            {
                current = start.Test.DisplayName;
                if (noteOfCurrent != null) File.WriteAllText(noteOfCurrent, current);
                (workBefore, looks) = (Environment.CpuUsage.TotalTime, 0);
                patience.Change(untilLook, untilLook);
            }
            if (message is ITestAssemblyFinished)
            {
                patience.Dispose();
                if (noteOfCurrent != null) File.Delete(noteOfCurrent);
                home.Dispose();
            }
            return results.OnMessage(message);
        }

        // Nothing else can stop a loop on the main thread, and whoever waits for it would not learn where it hangs.
        static void Look()
        {
            if (++looks < mostLooks && Environment.CpuUsage.TotalTime - workBefore < longestWork) return;
            Console.Error.WriteLine($"{current} does not end.");
            Environment.Exit(1);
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
