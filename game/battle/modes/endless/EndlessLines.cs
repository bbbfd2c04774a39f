namespace Lampwarden.Game;

/// <summary>The lines of event script from which endless stages are drawn. <see cref="MEWaves"/> explains their fields.</summary>
static class EndlessLines
{
    public static readonly string[] weather =
    [
        "MEEnDust;", "MEEnEle;", "MEEnGamma;", "MEEnMagnetic;", "MEEnNeutron;", "MEEnOmega;",
        "MEEnProton;", "MEEnRay;", "MEEnStar;", "MEEnWind0;", "MEEnWind1;", "MEEnX;",
    ];

    // ---- bosses ----

    // The lesser bosses, and how many of each come at a time.
    static readonly string[] lesserBosses =
    [
        "Alien_Boss1a,3", "Alien_Boss2a,3", "Alien_Boss3a,3", "Alien_Boss4a,3", "Alien_Boss1b,1", "Alien_Boss_Bomber,1",
        "Alien_Boss_Cruiser,1", "Alien_Boss_BattleShip,1", "Alien_Boss_Carrier,1", "Alien_Boss_Flash,1", "Alien_Boss_Fortress,1",
        "Alien_Boss_Shootgun,1",
    ];

    public static readonly string[] bossesInAllLanes = Array.ConvertAll(lesserBosses, boss => $"MEBoss,{boss},0,yes,5,15,3,yes,F;");
    public static readonly string[] miniBosses = Array.ConvertAll(lesserBosses, boss => $"MEBossMini,{boss},0,no,30,10,-1,yes,F;");

    /// <summary>Bosses that come three times in the middle lane.</summary>
    public static readonly string[] greatBosses =
    [
        "MEBoss,Alien_Boss1,1,0,1,5,12,3,yes,R;",
        "MEBoss,Alien_Boss2,1,0,1,5,12,3,yes,R;",
        "MEBoss,Alien_Boss3,1,0,1,5,12,3,yes,R;",
        "MEBoss,Alien_Boss4,1,0,1,5,12,3,yes,R;",
    ];

    /// <summary>The rebels' flagships, which come as the great bosses do.</summary>
    public static readonly string[] rebelFlagships =
    [
        "Lua_MEPrefabUnit,Human_S0308_1_Boss,1,0,1,10,15,3,yes,yes;",
        "Lua_MEPrefabUnit,Human_S0600_Boss,1,0,1,10,15,3,yes,yes;",
        "Lua_MEPrefabUnit,Human_S0212_Boss,1,0,1,10,15,3,yes,yes;",
        "Lua_MEPrefabUnit,Human_S0206_Boss,1,0,1,10,15,3,yes,yes;",
        "Lua_MEPrefabUnit,Human_S0308_Boss,1,0,1,10,15,3,yes,yes;",
        "Lua_MEPrefabUnit,Human_S0408_Boss,1,0,1,10,15,3,yes,yes;",
    ];

    /// <summary>What the rebels have in place of mini bosses.</summary>
    public static readonly string[] rebelCommanders =
    [
        "MEWaves_Phalanx_2,Human_Boss1/Human_Bomber,1/3,0,no,30,10,-1,no,F;",
        "MEWaves_Phalanx_2,Human_Boss2/Human_Cruiser,1/3,0,no,30,10,-1,no,F;",
        "MEWaves_Phalanx_2,Human_Boss3/Human_Medic,1/3,0,no,30,10,-1,no,F;",
        "MEWaves_Phalanx_2,Human_Boss4/Human_Shootgun,1/3,0,no,30,10,-1,no,F;",
        "MEWaves_Phalanx_2,Human_Boss5/Human_Carry,1/3,0,no,30,10,-1,no,F;",
    ];

    // ---- waves; the rebels send their own ships of the same kinds ----

    /// <summary>Waves that come beside bosses: mostly ships that last.</summary>
    public static readonly string[] guardingEscorts =
    [
        "MEWaves_Phalanx_2,Alien_Tank/Alien_Guard,1/2,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Tank/Alien_Medic,1/2,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_BattleShip/Alien_Medic,2/1,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Tank/Alien_Flamer,1/3,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard/Alien_Assassin,1/3,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Ranger/Alien_Fighter,4/4,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Fortress/Alien_Medic,2/1,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_1,Alien_Flash_Elite,2,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_1,Alien_Bomber_Elite,1,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_1,Alien_Guard_Elite,1,0,yes,30,15,-1,no,R;",
    ];

    /// <summary>Waves that come beside bosses: mostly ships that hit.</summary>
    public static readonly string[] strikingEscorts =
    [
        "MEWaves_Phalanx_2,Alien_Guard/Alien_Bomber,1/3,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_SmallTank/Alien_Flash,4/4,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_BattleShip/Alien_Shootgun,1/3,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_BattleShip/Alien_Bomber,1/3,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard/Alien_Carry,1/3,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Fortress/Alien_Flamer,2/1,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_1,Alien_Carrier_Elite,1,0,no,30,15,-1,no,R;",
        "MEWaves_Phalanx_1,Alien_Tank_Elite,1,0,yes,30,15,-1,no,R;",
        "MEWaves_Phalanx_1,Alien_BattleShip_Elite,1,0,yes,30,15,-1,no,R;",
    ];

    /// <summary>Waves into one lane, every quarter of a minute.</summary>
    public static readonly string[] forcesInTwoRows =
    [
        "MEWaves_Phalanx_2,Alien_Tank/Alien_Guard,2/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Tank/Alien_Medic,3/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard/Alien_Bomber,2/5,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_BattleShip/Alien_Cruiser,2/5,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard/Alien_Carry,2/5,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard/Alien_Shootgun,2/5,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Fortress/Alien_Medic,3/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Flash_Elite/Alien_Flash_Elite,2/2,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard_Elite/Alien_Carrier_Elite,2/1,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard_Elite/Alien_Shootgun_Elite,1/3,0,no,15,15,-1,no,R;",
    ];

    /// <summary>Waves like <see cref="forcesInTwoRows"/>, but deeper.</summary>
    public static readonly string[] forcesInThreeRows =
    [
        "MEWaves_Phalanx_3,Alien_Guard/Alien_BattleShip/Alien_Bomber,1/2/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_SmallTank/Alien_Flash/Alien_Frigate,5/5/5,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Ranger/Alien_Ranger/Alien_Ranger,5/5/5,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Tank/Alien_BattleShip/Alien_Medic,1/2/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Guard/Alien_Assassin/Alien_Carry,2/2/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Tank/Alien_Flamer/Alien_Shootgun,2/2/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_BattleShip/Alien_Cruiser/Alien_Medic,2/3/2,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Tank_Elite/Alien_Carry_Elite,2/3,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Tank_Elite/Alien_Bomber_Elite,2/2,0,no,15,15,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_BattleShip_Elite/Alien_BattleShip_Elite,2/2,0,no,15,15,-1,no,R;",
    ];

    /// <summary>Waves into all lanes, every half minute.</summary>
    public static readonly string[] forcesInAllLanes =
    [
        "MEWaves_Phalanx_3,Alien_Guard/Alien_BattleShip/Alien_Bomber,1/2/2,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_SmallTank/Alien_Flash/Alien_Frigate,2/3/4,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Ranger/Alien_Ranger/Alien_Ranger,2/3/4,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Tank/Alien_Fortress/Alien_Medic,1/2/3,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Guard/Alien_Assassin/Alien_Carry,1/2/2,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_Tank/Alien_Flamer/Alien_Shootgun,1/2/2,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_3,Alien_BattleShip/Alien_Cruiser/Alien_Medic,1/2/2,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Tank_Elite/Alien_Carry_Elite,1/2,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Guard_Elite/Alien_Flash_Elite,1/3,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_Tank_Elite/Alien_Bomber_Elite,1/2,0,yes,30,8,-1,no,R;",
        "MEWaves_Phalanx_2,Alien_BattleShip_Elite/Alien_Shootgun_Elite,1/2,0,yes,30,8,-1,no,R;",
    ];

    /// <summary>Wedges of ships, into one lane.</summary>
    public static readonly string[] raiders =
    [
        "MEWaves_Pyramid,Alien_Ranger/Alien_Ranger/Alien_Ranger/Alien_Ranger,0,0,no,30,12,-1,no,R;",
        "MEWaves_Pyramid,Alien_Rogue/Alien_Rogue/Alien_Rogue/Alien_Rogue,0,0,no,30,12,-1,no,R;",
        "MEWaves_Pyramid,Alien_Guard_Elite/Alien_Assassin/Alien_Shootgun/Alien_Shootgun_Elite,0,0,no,45,12,-1,no,R;",
        "MEWaves_Pyramid_Reverse,Alien_SmallTank/Alien_Flamer/Alien_Flamer/Alien_Guard_Elite,0,0,no,45,12,-1,no,R;",
        "MEWaves_Pyramid,Alien_Flash_Elite/Alien_Flash_Elite/Alien_Flash/Alien_Flash,0,0,no,30,12,-1,no,R;",
        "MEWaves_Pyramid,Alien_Guard_Elite/Alien_SmallTank/Alien_Carry/Alien_Carry_Elite,0,0,no,45,12,-1,no,R;",
    ];
}
