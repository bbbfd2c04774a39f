using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A place in a ranking: who holds it, with what score, and what it earns.</summary>
public abstract class RankRow : Component
{
    public Text textName, textRecord, textNumber;
    public RewardGridListPanel panelRewardList;

    protected void ShowPlace(RankType rankType, int rank)
    {
        textNumber.Content = rank.ToString();
        panelRewardList.Clear();
        try
        {
            foreach (var info in InfoRankRewardList.GetRewardList(rankType).GetRewards(rank) ?? [])
                if (RewardFactory.Create(info) is { } reward) panelRewardList.Add(reward);
        }
        catch (Exception error) { TavoLog.Error($"RankItemPanel.Init: get reward fail:{rankType}:{rank}:{error.Message}"); }
    }

    /// <param name="entry">Null while the player's own ranks have not been fetched.</param>
    protected void ShowOwn(RankType rankType, IDataRankItem entry, string name)
    {
        panelRewardList.Clear();
        textName.Content = name;
        if (entry == null) return;
        textRecord.Content = entry.isInRank ? entry.scoreText : $"{TavoLocalization.GetUI("Rank", "NoInRank")} {entry.scoreText}";
        if (entry.isInRank) ShowPlace(rankType, entry.rank);
        else textNumber.Content = "--";
    }

    protected static Sprite FleetIcon(int fleetId) => KzUIUtils.LoadSprite("GUI/CommonIcon/CruiseFleetIcon", fleetId.ToString());
}

// ---- rows of the list ----

public class RankItemPanel : RankRow
{
    public Color colorNumber123, colorNumberOther, colorTextMainPlayer, colorTextOther;

    /// <param name="rank">Its place in the list, whatever the row itself says.</param>
    public virtual void Init(RankType rankType, int rank, IDataRankItem rankItem)
    {
        ShowPlace(rankType, rank);
        textNumber.Color = rank <= 3 ? colorNumber123 : colorNumberOther;
        var (userId, userName) = rankItem switch
        {
            DataFleetRankItemInt fleet => (fleet.userId, fleet.userName),
            DataRankItemInt player => (player.id, player.name),
            _ => ("", ""),
        };
        textRecord.Color = userId == DataUser.instance.id ? colorTextMainPlayer : colorTextOther;
        textRecord.Content = rankItem.scoreText;
        Write(textName, userName);
    }

    protected void Write(Text text, string content) => Cells.Write(text, content, true, textRecord.Color);
}

public class RankItemCruiseFleetPanel : RankItemPanel
{
    public Text textFleetName;
    public Image iconFleetType;

    public override void Init(RankType rankType, int rank, IDataRankItem rankItem)
    {
        base.Init(rankType, rank, rankItem);
        var fleet = (DataFleetRankItemInt)rankItem;
        iconFleetType.Sprite = FleetIcon(fleet.fleetId);
        Write(textFleetName, KzUtils.GetCruiseFleetTitle(fleet.fleetName));
    }
}

public class RankItemP5v5FleetPanel : RankItemPanel
{
    public Text textFleetName;

    public override void Init(RankType rankType, int rank, IDataRankItem rankItem)
    {
        base.Init(rankType, rank, rankItem);
        Write(textFleetName, ((DataFleetRankItemInt)rankItem).userName);
    }
}

// ---- the player's own rows below it ----

public class RankItemMainPlayerPanel : RankRow
{
    public virtual void Init(RankType rankType) => ShowOwn(rankType, KzWorldData.rank.GetRank(rankType), KzWorldData.user.nickName);
}

public class RankItemP5v5FleetMainPlayerPanel : RankRow
{
    public virtual void Init(RankType rankType, int fleetId) =>
        ShowOwn(rankType, KzWorldData.rank.GetRank(rankType, fleetId), KzWorldData.user.nickName);
}

public class RankItemCruiseFleetMainPlayerPanel : RankRow
{
    public Image iconFleetType;

    public virtual void Init(RankType rankType, int fleetId)
    {
        var name = KzUtils.GetCruiseFleetName_FleetNameOnly(KzWorldData.cruiseFleets.Get(fleetId), KzWorldData.player);
        ShowOwn(rankType, KzWorldData.rank.GetRank(rankType, fleetId), name);
        iconFleetType.Sprite = FleetIcon(fleetId);
    }
}
