namespace Lampwarden.Game;

// What the owner does with a part.
public partial class DataPart
{
    public const int UserFlag_New = 0, UserFlag_Lock = 1;

    public bool isNew => _CheckUserFlag(UserFlag_New) == '1';

    /// <summary>Whether the part is locked: then it is neither sold nor taken apart.</summary>
    public bool isLock => _CheckUserFlag(UserFlag_Lock) == '1';

    public char _CheckUserFlag(int flag) => flag < userFlag.Length ? userFlag[flag] : '0';

    /// <summary>The flags with this one changed. The part itself stays as it is.</summary>
    public string CalcUserFlag(int flag, char newValue)
    {
        var flags = userFlag.PadRight(flag + 1, '0').ToCharArray();
        flags[flag] = newValue;
        return new string(flags);
    }

    public string CalcUserFlag_New_Set() => CalcUserFlag(UserFlag_New, '1');
    public string CalcUserFlag_New_Unset() => CalcUserFlag(UserFlag_New, '0');
    public string CalcUserFlag_Lock_Set() => CalcUserFlag(UserFlag_Lock, '1');
    public string CalcUserFlag_Lock_Unset() => CalcUserFlag(UserFlag_Lock, '0');

    public int GetLevelUpMoneyCost(int level) => ConfigPartPrice.GetPartLevelUpMoneyCost(this, level);
    public int GetSellMoney() => ConfigPartPrice.GetPartSellMoney(this);

    /// <summary>Every fifth star costs something special; costs without a condition count for all.</summary>
    public bool StarUpConsumeFilter(InfoConsume info)
    {
        if (string.IsNullOrEmpty(info.condition)) return true;
        var isFifthStar = (star + 1) % 5 == 0;
        return info.condition == "Special" ? isFifthStar : !isFifthStar;
    }
}
