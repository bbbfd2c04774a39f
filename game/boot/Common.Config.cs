using System.Collections;
using System.Collections.ObjectModel;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public static partial class Common
{
    /// <summary>True once all tables are there; without them nothing starts.</summary>
    public static bool configLoaded { get; private set; }

    static readonly TaskCompletionSource whenLoaded = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Ends as soon as the tables have been loaded once. The server that the game brings along waits for it.</summary>
    public static Task WhenConfigLoaded => whenLoaded.Task;
    public static bool configLoadWait { get; private set; }

    /// <summary>How many tables have been loaded so far.</summary>
    public static int process { get; private set; }

    // The colours of qualities for rewards, drivers and blueprints.
    public static ReadOnlyCollection<Color> driverQualityColors { get; private set; }
    public static ReadOnlyCollection<Color> blueprintColors { get; private set; }
    public static ReadOnlyCollection<Color> normalColors { get; private set; }
    public static ReadOnlyCollection<Color> rewardColors { get; private set; }
    public static readonly Color normalQualityColor = new(0xD1 / 255f, 0xF4 / 255f, 1);
    public static readonly Color normalRewardQualityColor = new(73 / 255f, 206 / 255f, 1);

    public static Routine InitConfig(Component component)
    {
        configLoadWait = true;
        return component.Run(LoadConfig());
    }

    public static Routine InitConfigAgain(Component component)
    {
        configLoaded = false;
        return InitConfig(component);
    }

    static IEnumerator LoadConfig()
    {
        try
        {
            if (configLoaded) yield break;
            var success = true;
            process = 0;
            foreach (var frame in GameTables.all)
            {
                foreach (var table in frame)
                {
                    success &= table.Init();
                    process++;
                }
                yield return null;
            }
            configLoaded = TakeConfig(success);
            TavoErrorMask.Init("Data/Info");
        }
        finally { configLoadWait = false; }
    }

    /// <summary>Loads all tables at once, for a server, a tool or a test.</summary>
    public static bool InitConfigNow()
    {
        var success = true;
        foreach (var table in GameTables.all.SelectMany(frame => frame)) success &= table.Init();
        return configLoaded = TakeConfig(success);
    }

    static bool TakeConfig(bool success)
    {
        factions = InfoFaction.factions;
        if (ConfigPartQuality._ == null) return false;
        qualityColors = ConfigPartQuality.color;
        normalCharColor = qualityColors[PartQuality.Superior1];
        normalColors = QualityColorsBut(PartQuality.Common0, normalQualityColor);
        rewardColors = QualityColorsBut(PartQuality.Common0, normalRewardQualityColor);
        blueprintColors = QualityColorsBut(PartQuality.Common0, normalCharColor);
        driverQualityColors = QualityColorsBut(PartQuality.Peerless4, qualityColors[PartQuality.Legendary6]);
        if (success) whenLoaded.TrySetResult();
        return success;
    }

    static ReadOnlyCollection<Color> QualityColorsBut(int quality, Color color) =>
        qualityColors.Select((c, i) => i == quality ? color : c).ToArray().AsReadOnly();

    /// <summary>Loads the numbers again, a table a frame, and tells whether all went well.</summary>
    public static IEnumerator ReloadNumericalValueBasicConfig(Action<bool> result)
    {
        var success = true;
        foreach (var init in GameTables.numeric)
        {
            success &= init();
            yield return null;
        }
        result(success);
    }
}
