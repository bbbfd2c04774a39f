using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What strengthens a ship or a fleet by one or two characteristics: a kind from the drivers' table, and how good this one is.</summary>
/// <param name="ownerKey">The key under which messages name its owner.</param>
public abstract class DataCharacter(string ownerKey)
{
    public int id;
    public string name { get; set; } = "";
    public int quality { get; set; }
    public int level { get; set; }
    public int star { get; set; }

    protected void Read(Json data)
    {
        id = data["id"].Int;
        name = data["n"].Text;
        quality = data["q"].Int;
        level = data["l"].Int;
        star = data["s"].Int;
    }

    public Json ToJsonObject() => Write([]);
    public Json ToJsonObject(int ownerId) => Write(new Json { { ownerKey, ownerId } });
    public Json ToJsonObject_IdOnly() => new() { { "id", id } };

    Json Write(Json json)
    {
        json.Add("id", id);
        json.Add("n", name);
        json.Add("q", quality);
        json.Add("l", level);
        json.Add("s", star);
        return json;
    }

    public bool CheckData(Json data) => name == data["n"].Text && quality == data["q"].Int && level == data["l"].Int && star == data["s"].Int;

    // ---- what it is worth ----

    public InfoDriver info => InfoDriver.Get(name);

    protected float qualityFactor => ConfigDriver._.ValueFactor[quality];

    public float value => Grow(info.valueBase, info.valueLevelAdd);
    public float value2 => Grow(info.valueBase2, info.valueLevelAdd2);
    public int valueInt => (int)value;

    float Grow(float basic, float perLevel) => (basic + (ConfigPartGrowth.starUpAddFactor * star + (level - 1)) * perLevel) * qualityFactor;

    public string desc => Describe(info.charType, value) + (info.charType2 > CharType.None ? "\n" + Describe(info.charType2, value2) : "");

    static string Describe(CharType type, float value) =>
        TavoLocalization.FormatCore("Char", type.ToString(), CharTypeValueHelper.Format(type, value));
}

/// <summary>A driver on board a ship type.</summary>
public class DataDriver() : DataCharacter("unitId")
{
    public DataDriver(Json data) : this() => Read(data);

    /// <summary>The percentage by which the driver raises the ship's score.</summary>
    public float scoreAddPercent => (ConfigGenericUnit._.ScoreDriverAddPercent
        + (level - 1 + ConfigPartGrowth.starUpAddFactor * star) * ConfigGenericUnit._.ScoreDriverLevelAddPercent) * qualityFactor;
}

/// <summary>What strengthens a whole fleet, as a driver strengthens a ship type.</summary>
public class DataMedal() : DataCharacter("cruiseFleetId")
{
    public DataMedal(Json data) : this() => Read(data);
}
