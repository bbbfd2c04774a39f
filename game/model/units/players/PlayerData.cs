using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum PlayerType { MainUser, Computer, RealPlayer, SimPlayer }

/// <summary>One participant of a battle, with the records from which its units are built. What a participant has no use for is null.</summary>
public class PlayerData
{
    const int opponent = 1, nobody = -1;

    public PlayerType playerType;

    /// <summary>Which side the participant is: 0 for the player, 1 for the opponent, -1 for nobody.</summary>
    public int playerId;
    public int faction;
    public DataPlayerBase playerBase;
    public DataTalentTechList talentTech;
    public DataGenericUnitList units;
    public DataPartList parts;
    public DataCustomUnitList customUnits;
    public DataPrefabUnitList prefabUnits;
    public DataFleetInUse fleetInUse;
    public DataFleetSimpleInUse fleetInSimpleUse;
    public DataCruiseFleetList cruiseFleets;
    public DataP5v5FleetList p5v5Fleets;
    public PlayerGlobalChars globalChars = new();

    /// <summary>The participant's ships as the screens show them; none until it is loaded.</summary>
    public Kz2GenericSourceList sourceList;
    public Kz2GenericSourceMainPlayerList sourceMainPlayerList => sourceList as Kz2GenericSourceMainPlayerList;

    void Become(PlayerType type, int id, int itsFaction)
    {
        playerType = type;
        playerId = id;
        faction = itsFaction;
        playerBase = null;
        talentTech = null;
        units = null;
        parts = null;
        customUnits = null;
        prefabUnits = null;
        fleetInUse = null;
        cruiseFleets = null;
        p5v5Fleets = null;
    }

    /// <summary>Makes this the player at this machine, with the records of the account.</summary>
    public void InitMain()
    {
        Become(PlayerType.MainUser, 0, KzConst.playerFaction);
        playerBase = KzWorldData.playerBase;
        talentTech = KzWorldData.talentTech;
        units = KzWorldData.units;
        parts = KzWorldData.parts;
        customUnits = KzWorldData.customUnits;
        prefabUnits = new();
        fleetInUse = KzWorldData.fleetInUse;
        fleetInSimpleUse = KzWorldData.fleetSimpleInUse;
        cruiseFleets = KzWorldData.cruiseFleets;
        p5v5Fleets = KzWorldData.p5v5Fleets;
        sourceList = new Kz2GenericSourceMainPlayerList();
    }

    /// <summary>Gives back the ready-made ships that a battle has lent, and their parts.</summary>
    public void ReturnPrefabUnits()
    {
        prefabUnits?.Clear();
        parts?.RemoveLent();
    }

    public void LoadNone() => Become(PlayerType.Computer, nobody, 0);

    /// <summary>Loads the enemy of a mission.</summary>
    public void LoadDefaultComputer(int playerId, int faction)
    {
        Become(PlayerType.Computer, playerId, faction);
        talentTech = new();
        parts = new();
        prefabUnits = new();
    }

    /// <summary>Loads a computer's cruise fleet.</summary>
    public void LoadCruiseFleetPVE(KzCruiseFleetPVEInfo pveInfo, KzCruiseMode mode)
    {
        Become(PlayerType.Computer, opponent, pveInfo.faction);
        playerBase = new();
        talentTech = new();
        units = new();
        parts = new();
        prefabUnits = new();
        cruiseFleets = new();
        p5v5Fleets = new();
        foreach (var item in pveInfo.unitItems)
        {
            if (item.prefabUnit != "") prefabUnits.GetOrCreate(this, item.prefabUnit, item.level, item.star);
            else if (item.unit != "") units.AddInList(new DataGenericUnitEx { name = item.unit, level = item.level, star = item.star });
            else TavoLog.Error("KzCruiseFleetPVEInfo.FillPlayerData: unitItems[i].prefabUnit and unitItems[i].unit is empty");
        }

        // A place that the script has left out is empty.
        var items = Enumerable.Range(0, KzConst.battleCruiseUnitArraySlotCount)
            .Select(slot => pveInfo.unitItems.ElementAtOrDefault(slot) ?? new()).ToList();
        cruiseFleets.AddInList(new DataCruiseFleet(1, mode, pveInfo.nameKey,
            items.ConvertAll(item => item.unit), items.ConvertAll(item => item.prefabUnit), items.ConvertAll(item => item.count)));
    }

    /// <summary>Loads another player with the cruise fleet that is met.</summary>
    public void LoadCruiseFleetPVP(Json pvp) => LoadOpponent(pvp, () =>
    {
        units = new();
        cruiseFleets = new();
        units.FillData(pvp);
        cruiseFleets.FillData(pvp);
    });

    /// <summary>Loads another player with the fleet that they have published.</summary>
    public void LoadP5v5FleetPVP(Json pvp) => LoadOpponent(pvp, () =>
    {
        p5v5Fleets = new();
        p5v5Fleets.FillData(pvp);
    });

    /// <summary>Another player with a published fleet, ready to be shown and fought; null when the data holds no such fleet.</summary>
    public static PlayerData OfP5v5Fleet(Json pvp)
    {
        if (pvp == null || !pvp.Has(DataP5v5FleetList.dataTarget)) return null;
        var opponent = Readable(player => player.LoadP5v5FleetPVP(pvp));
        if (opponent?.p5v5Fleets.Get() == null) return null;
        opponent.p5v5Fleets.RemoveLostUnits(opponent.customUnits);
        opponent.LoadSourceList();
        opponent.CalcGlobal();
        return opponent;
    }

    /// <summary>The player's own flagships, for a battle in which nobody else can be met.</summary>
    public static PlayerData SparringPartner()
    {
        var partner = new PlayerData();
        partner.Become(PlayerType.RealPlayer, opponent, KzConst.rebelFaction);
        partner.playerBase = new() { nickName = KzGlobalBattleP5v5.sparringPartner, level = KzWorldData.playerBase.level };
        partner.talentTech = KzWorldData.talentTech;
        partner.parts = KzWorldData.parts;
        partner.customUnits = KzWorldData.customUnits;
        partner.p5v5Fleets = KzWorldData.p5v5Fleets;
        partner.LoadSourceList();
        partner.CalcGlobal();
        return partner;
    }

    /// <returns>Null for another player whose data is malformed, or who has parts that this version does not know.</returns>
    public static PlayerData Readable(Action<PlayerData> load)
    {
        var player = new PlayerData();
        var isWhole = GameClient.TryRead(() => load(player)) && player.parts.all.Values.All(part => PartDefine.Exists(part.name));
        return isWhole ? player : null;
    }

    void LoadOpponent(Json pvp, Action loadFleet)
    {
        if (pvp == null)
        {
            GameClient.SetClientDataLogicError("pvp == null when create player");
            return;
        }
        Become(PlayerType.RealPlayer, opponent, KzConst.rebelFaction);
        playerBase = new();
        talentTech = new();
        parts = new();
        customUnits = new();
        playerBase.FillData(pvp);
        parts.FillData(pvp);
        customUnits.FillData(pvp);
        talentTech.FillData(pvp);
        loadFleet();
        parts.Check(customUnits, false);
        talentTech.Check(playerBase);
    }

    /// <summary>Gathers anew what talents and drivers give to all ships.</summary>
    public void CalcGlobal()
    {
        globalChars.Clear();
        talentTech?.SetGlobal(globalChars);
        units?.SetGlobal(globalChars);
    }

    public void LoadSourceList() => (sourceList ??= new()).Load(this);
    public void CalcSourceList() => sourceList?.Recalc();
    public void ClearSourceList() => sourceList?.Clear();

    // What the player adds to the levels of the loot: nothing at present.
    public int GetCLevelAdd() => 0;
    public int GetMFLevelAdd() => 0;
    public int GetCruiseCLevelAdd(DataCruiseFleet fleet) => 0;
    public int GetCruiseMFLevelAdd(DataCruiseFleet fleet) => 0;
}
