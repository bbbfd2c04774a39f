using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A long section of a player's data. A login brings it page by page; with an opponent it comes as a whole.</summary>
public abstract class PagedRecords(string section)
{
    protected readonly string section = section;

    /// <summary>Whether everything that the server has is here.</summary>
    public bool init;

    protected abstract void Clear();
    protected abstract void Read(Json entry);

    public void FillDataStart()
    {
        Clear();
        init = false;
    }

    public void FillDataCursor(ITavoRequest request) => FillDataCursor(request.dataRsp);
    public void FillDataCursor(Json data) => KzWorldData.FillEach(data, section, GetType().Name + ".FillDataCursor", Read);
    public void FillDataEnd() => init = true;

    public void FillData(ITavoRequest request) => FillData(request.dataRsp);

    public void FillData(Json data)
    {
        if (!data.Has(section)) return;
        Clear();
        if (KzWorldData.FillEach(data, section, GetType().Name + ".FillData", Read)) init = true;
    }
}

/// <summary>A record that can be compared with the server's copy of it.</summary>
public interface IComparedData
{
    /// <param name="msg">What both sides have, when they differ.</param>
    bool CheckData(Json data, out string msg);
}

/// <summary>A long section of which the server sends a part again before a battle, to see that both sides still agree.</summary>
public abstract class ComparedRecords<T>(string itsSection) : PagedRecords(itsSection) where T : class, IComparedData
{
    protected abstract T Own(int id);

    public void CheckData(ITavoRequest request)
    {
        var name = GetType().Name + ".CheckData";
        var number = -1;
        KzWorldData.FillEach(request.dataRsp, section, name + "(OneData)", entry =>
        {
            number++;
            var id = entry["id"].Int;
            if (Own(id) is not { } own) GameClient.SetClientDataLogicError($"{name}: check fail, id is not found,id={id}&&number={number}");
            else if (!own.CheckData(entry, out var msg))
                GameClient.SetClientDataLogicError($"{name}: check fail, id={id}&&number={number}&&msg={msg}");
        });
    }
}
