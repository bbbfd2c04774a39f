using System.Collections.ObjectModel;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum GameState
{
    BattleKz, BattleCurise, BattleMovie, Lobby, Loading, UnitEditor, WorldMap, MainMenu, Lab, Sector, BattleSimpleMission, BattleP5v5,
}

/// <summary>What every scene shares. The tables are in Common.Config.cs, the login is in Common.Login.cs.</summary>
public static partial class Common
{
    public const int playerFaction = KzConst.playerFaction, playerMotherPlanetId = 1;
    public const float battleFieldSize = 4000, mapSectorSize = 500;
    public const int mapSizeXBySector = 50, mapSizeYBySector = 40;

    /// <summary>The game's own text files, after the four that every game has.</summary>
    public const int Story = 4, Shop = 5, Book = 6;

    public static GameState gameState { get; private set; }

    /// <summary>The colours of part qualities; the part quality table fills them.</summary>
    public static ReadOnlyCollection<Color> qualityColors { get; private set; }
    public static Color normalCharColor { get; private set; } = new(0, 1, 0);
    public static readonly Color diableCharColor = new(0.6862745f, 0.6862745f, 0.6862745f);
    public static ReadOnlyDictionary<int, InfoFaction> factions { get; private set; }

    /// <summary>Ships are moved outside battles, too: one is shown in a preview.</summary>
    public static bool enableUnitUpdate;

    public static bool pause { get => TavoGlobal.pause; set => TavoGlobal.pause = value; }

    public static bool isInBattle =>
        gameState is GameState.BattleKz or GameState.BattleCurise or GameState.BattleSimpleMission or GameState.BattleP5v5 or GameState.BattleMovie;

    /// <summary>Every scene says first what it is. A name is only needed where texts go by another one.</summary>
    public static void InitScene(GameState gs, string sceneName)
    {
        gameState = gs;
        TavoLocalization.sceneName = sceneName == "" ? Scene.Active.Name : sceneName;
        if (gs != GameState.Loading)
        {
            BulletManager.Init();
            EffectManager.Init();
            UnitManager.Init();
            TavoInstancePool.Init(null);
            QualityEffectManager.Init();
        }
        BuffManager.Init();
        pause = false;
        TavoTimeScaleManager.Clear(1);
        TavoPauseManager.Clear(false);
        GlobalCore.useHighSpeed = gs == GameState.BattleP5v5;
        GlobalCore.attackDistance2Add = gs == GameState.BattleP5v5 ? 800 : 0;
    }

    /// <summary>For scripts: the panels of shop and forge go back to their managers.</summary>
    public static void Free()
    {
        ShopMain.Recycle();
        ForgeMain.Recycle();
    }

    public static void InitOption()
    {
        KzOption.Load();
        KzSetting.Load();
        SystemOptionHelper.Init();
    }
}
