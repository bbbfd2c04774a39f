using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A cell of the account bar: its number runs towards what the player has.</summary>
public abstract class BalancePanel(float speed) : Component
{
    const float longestRun = 0.2f;

    /// <summary>
    /// True while a chest or a sweep still shows what it has brought. The records hold it already, but no balance may show it first.
    /// </summary>
    public static bool isHeld;

    public Text textValue;

    readonly TavoGradientNumber _gn = new(0, speed, longestRun);
    int shownAmount = -1;

    protected abstract int balance { get; }
    protected virtual bool isKnown => GameClient.isLoginOK;
    protected virtual string Write(int amount) => new TavoAmount(amount).Abbreviate().ToString();

    protected override void Enabled() => Jump();

    protected void Jump()
    {
        if (isKnown) _gn.Init(balance);
    }

    protected override void Frame()
    {
        if (!isKnown || isHeld) return;
        _gn.Set(balance);
        // A float cannot hold every large amount, so the last step writes the balance itself.
        var amount = _gn.Get() == _gn.GetReal() ? balance : Maths.Round(_gn.Get());
        if (amount != shownAmount) textValue.Content = Write(shownAmount = amount);
        _gn.Update(Clock.RealDelta);
    }
}

/// <summary>A tap tells the exact amount and what it is good for.</summary>
/// <param name="section">The section of the common texts that holds the name; section + "Desc" holds the description.</param>
[Needs(typeof(Button))]
public abstract class ExplainedBalancePanel(float speed, string section) : BalancePanel(speed)
{
    protected abstract string key { get; }

    protected override void Created() => Get<Button>().Click += OnClickInfoButton;

    public void OnClickInfoButton()
    {
        var amount = new TavoAmount(balance).ThousandSeparate().Prefix(Cells.AsHeading(TavoLocalization.Get(section, key)) + " ");
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoPopupFixWidthWindow.ShowMsg($"{amount.ToString()}\n{TavoLocalization.Get(section + "Desc", key)}",
            TavoPopupWindowHelper.GetPopupScreenPoint(Object.Rect, new Vector2(0, -2), 50));
    }
}

public class KzMoneyPanel() : ExplainedBalancePanel(1000, "Account")
{
    protected override string key => "Money";
    protected override int balance => KzWorldData.account.money;
}

public class KzBillPanel() : ExplainedBalancePanel(1000, "Account")
{
    protected override string key => "Bill";
    protected override int balance => KzWorldData.account.bill;
}

public class KzTopUpPointPanel() : ExplainedBalancePanel(1000, "Default")
{
    protected override string key => "TopUpPoint";
    protected override int balance => KzWorldData.topUp.topUpPoint;
}

public class KzPlayerItemPanel() : ExplainedBalancePanel(100, "PlayerItem")
{
    public string itemName = PlayerItemName.FastFightToken;

    protected override string key => itemName;
    protected override int balance => KzWorldData.items[itemName];
}

/// <summary>The blueprints of the one kind of ship that a screen is about.</summary>
public class KzBlueprintPanel() : BalancePanel(200)
{
    DataGenericUnitEx data;

    protected override int balance => data.blueprint;
    protected override bool isKnown => data != null && GameClient.isLoginOK;

    public void Show(Kz2GenericSource source)
    {
        data = KzWorldData.units.Get(source.name);
        Jump();
    }
}

public class KzProductPointPanel() : BalancePanel(25)
{
    protected override int balance => KzWorldData.account.productPoint;
    protected override bool isKnown => true;

    protected override string Write(int amount) => amount switch
    {
        > 10 * TavoAmount.M => $"{amount / TavoAmount.M}M",
        > 10 * TavoAmount.K => $"{amount / TavoAmount.K}K",
        _ => amount.ToString(),
    };
}

/// <summary>The sign of a currency.</summary>
[Needs(typeof(Image))]
public class AccountTypeIcon : Component
{
    public void Show(AccountType type) => Get<Image>().Sprite = KzUIUtils.LoadSprite("GUI/CommonIcon", "AccountType" + type);
}
