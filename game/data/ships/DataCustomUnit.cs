using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A ship that a player has designed. What changes is marked, and goes to the server with the next push.</summary>
public class DataCustomUnit : DataAssembleUnit, IComparedData
{
    /// <summary>The ship's id; 0 while it is in nobody's list.</summary>
    public int id;
    public string nickName = "";
    public int scoreOld = -1, scoreNew = -1;

    public bool dirtyNickName { get; set; }
    public bool dirtyRoot { get; set; }
    public bool dirtySlots { get; set; }
    public bool dirtySpAdds { get; set; }

    public bool dirty => dirtyNickName || dirtyRoot || dirtySlots || dirtySpAdds;
    public bool isScoreChange => scoreOld != scoreNew;

    public DataCustomUnit() { }

    public DataCustomUnit(Json data)
    {
        id = data["id"].Int;
        rootId = data["rootId"].Int;
        nickName = data["nickName"].Text;
        var stat = 0;
        foreach (var points in data["spAdds"]) spAdds[stat++] = points.Int;
        foreach (var slot in data["slots"]) slots.Add(new SSlot(slot["n"].Text, slot["id"].Int));
    }

    public void DP_DirtySlot() => dirtySlots = true;
    public void DP_DirtyName() => dirtyNickName = true;
    public void DP_DirtySpAdd() => dirtySpAdds = true;
    public void ClearDirty() => dirtyNickName = dirtyRoot = dirtySlots = dirtySpAdds = false;

    /// <returns>An action that marks again all that is marked now.</returns>
    public Action RememberDirty()
    {
        var name = dirtyNickName;
        var root = dirtyRoot;
        var hasSlots = dirtySlots;
        var points = dirtySpAdds;
        return () =>
        {
            dirtyNickName |= name;
            dirtyRoot |= root;
            dirtySlots |= hasSlots;
            dirtySpAdds |= points;
        };
    }

    public void ScoreRefresh() => scoreOld = scoreNew;

    // ---- for the server ----

    public Json ToJsonObject() => Write(_ => true);
    public Json ToJsonObject_DirtySub() => Write(isDirty => isDirty);

    Json Write(Func<bool, bool> isWanted)
    {
        var json = new Json { { "id", id } };
        if (isWanted(dirtyRoot)) json.Add("rootId", rootId);
        if (isWanted(dirtyNickName)) json.Add("nickName", nickName);
        if (isWanted(dirtySpAdds)) json.Add("spAdds", Json.Array(spAdds));
        if (isWanted(dirtySlots)) json.Add("slots", Json.Array(slots.Select(slot => new Json { { "n", slot.name }, { "id", slot.id } })));
        return json;
    }

    public void DP_Save(Json reqData) => Save(reqData, ToJsonObject);
    public void DP_SaveSub(Json reqData) => Save(reqData, ToJsonObject_DirtySub);

    void Save(Json reqData, Func<Json> write)
    {
        if (!dirty) return;
        reqData.ArrayOf(DataCustomUnitList.dataTarget).Add(write());
        ClearDirty();
    }

    /// <summary>Gives all stat points back.</summary>
    public void AS_ResetSPAdd(Json reqData)
    {
        Array.Clear(spAdds);
        reqData["customUnit"] = new Json { { "id", id }, { "spAdds", Json.Array(spAdds) } };
        dirtySpAdds = false;
    }

    public bool CheckData(Json data, out string msg)
    {
        var isSame = rootId == data["rootId"].Int
            && data["spAdds"].Select(points => points.Int).SequenceEqual(spAdds)
            && data["slots"].Select(slot => new SSlot(slot["n"].Text, slot["id"].Int)).SequenceEqual(slots);
        msg = isSame ? "" : $"[check]: {data}\n[local]: {ToJsonObject()}";
        return isSame;
    }
}
