using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What "Use" does to an item. The item page finds the class by the item's name: PlayerItemUse_FuelBox.</summary>
public interface IPlayerItemUse
{
    void Use(TavoNetButton button);

    /// <summary>When it cannot be used now, the button's error message says why.</summary>
    bool UseCheck(TavoNetButton button);
}

/// <summary>Uses an item that a script looks after. Without the script's two functions such an item cannot be used.</summary>
public class PlayerItemUseLua(string itemName) : IPlayerItemUse
{
    readonly LuaFunction use = TavoLuaManager.instance.GetFunction($"PlayerItemUse.{itemName}_Use");
    readonly LuaFunction check = TavoLuaManager.instance.GetFunction($"PlayerItemUse.{itemName}_UseCheck");

    public void Use(TavoNetButton button) => use?.Call(button);
    public bool UseCheck(TavoNetButton button) => check != null && check.Invoke<bool>(button);
}

/// <summary>An item that is spent somewhere else: using it leads there.</summary>
public abstract class PlayerItemUseElsewhere : IPlayerItemUse
{
    protected abstract (string Page, string SubLabel, string Data) place { get; }

    public bool UseCheck(TavoNetButton button) => true;
    public void Use(TavoNetButton button) => LobbyPageManager.instance.Show(place.Page, place.SubLabel, place.Data);
}

public class PlayerItemUse_DriverSlotKey : PlayerItemUseElsewhere
{
    protected override (string, string, string) place => ("Fleet", "", null);
}

public class PlayerItemUse_EpicBlueprintChestKey : PlayerItemUseElsewhere
{
    protected override (string, string, string) place => ("Shop", "Chest", "Chest_EpicBlueprint");
}

public class PlayerItemUse_EpicPartChestKey : PlayerItemUseElsewhere
{
    protected override (string, string, string) place => ("Shop", "Chest", "Chest_EpicPart");
}

public class PlayerItemUse_FastFightToken : PlayerItemUseElsewhere
{
    protected override (string, string, string) place => ("Chapter" + KzWorldData.missionPass.GetChapter(), "BattlePirateInfo", null);
}

/// <summary>Fills the tank with as many boxes as it takes.</summary>
public class PlayerItemUse_FuelBox : IPlayerItemUse
{
    public bool UseCheck(TavoNetButton button) => Feedback.Allows(button, KzUIUtils.FuelBoxRefusal());

    public void Use(TavoNetButton button)
    {
        var request = KzUIUtils.UseFuelBoxes();
        if (Answers.WasSent(request)) button.ClickRspMode_Request(request);
    }
}

/// <summary>Money above a limit is kept in tokens, which turn back into money one at a time.</summary>
public class PlayerItemUse_MoneyToken : IPlayerItemUse
{
    public static int turnMoneyTokenLimit => ConfigMisc._.MoneyTokenTurnLimit;
    public static int amountMoneyToken => ConfigMisc._.MoneyTokenAmount;

    static int excess => KzWorldData.account.money - turnMoneyTokenLimit;

    public bool UseCheck(TavoNetButton button)
    {
        if (excess > 0) button.errorMsg = TavoLocalization.GetScene("Msg", "TurnMoneyTokenLimit");
        return excess <= 0;
    }

    public void Use(TavoNetButton button)
    {
        var money = new AccountChange(AccountType.Money, amountMoneyToken);
        if (!Answers.WasSent(DataAPI.Account_TokenToMoney(money, new PlayerItemChange(PlayerItemName.MoneyToken, 1)))) return;
        KzUIUtils.ShowRewardPopupText(new RewardAccount(AccountType.Money, amountMoneyToken, -1), button.Object);
    }

    public static void CheckMoneyLimit()
    {
        if (excess <= 0) return;
        var tokens = (int)Math.Ceiling((double)excess / amountMoneyToken);
        var money = new AccountChange(AccountType.Money, tokens * amountMoneyToken);
        if (!Answers.WasSent(DataAPI.Account_MoneyToToken(money, new PlayerItemChange(PlayerItemName.MoneyToken, tokens)))) return;
        TavoModalDialogManager.ShowWindow("MessageBoxOKBig").Get<TavoMessageBox>().Init().ShowMsg("MoneyLimitMsg").ShowOK("OK");
    }
}
