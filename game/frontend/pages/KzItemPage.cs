using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's stores: tokens, keys, boxes.</summary>
public class KzItemPage : LobbyPagePanel
{
    public ItemMainPanel mainPanel;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        mainPanel.Show();
    }
}

/// <summary>The window of the stores; the armory has one too.</summary>
public class ItemMainPanel : Component
{
    public ItemListPanel commonList;

    public void Show()
    {
        commonList.Get<ScrollView>().Position = Vector2.One;
        commonList.Show();
    }

    public void Refresh() => commonList.Refresh();
}

public class ItemListPanel : Component
{
    public Template itemInfoTemplate;
    public SceneObject nodeList;

    /// <summary>There is a row for every kind of item; rare kinds are seen only while the player has one.</summary>
    public void Show()
    {
        var kinds = InfoPlayerItem.itemDict.Values.OrderBy(item => item.sort).ToList();
        for (var i = 0; i < kinds.Count; i++)
        {
            var row = i < nodeList.ChildCount ? nodeList.Child(i) : itemInfoTemplate.Copy(nodeList);
            row.IsOn = !kinds[i].autoHide || KzWorldData.items[kinds[i].name] > 0;
            row.Get<ItemInfoPanel>().Show(kinds[i].name);
        }
    }

    public void Refresh()
    {
        foreach (var row in nodeList.OfChildren<ItemInfoPanel>()) row.Refresh();
    }
}

[Needs(typeof(Button))]
public class ItemInfoPanel : Component
{
    public Text textName, textDesc, textCount;
    public Image imageIcon, imageQuality;
    public TavoNetButton buttonUse;

    string itemName;
    IPlayerItemUse itemUse;
    int shownAmount;

    int amount => KzWorldData.items[itemName];
    string nameText => TavoLocalization.Get("PlayerItem", itemName);
    string descText => TavoLocalization.Get("PlayerItemDesc", itemName);

    protected override void Created()
    {
        buttonUse.AddListener(OnClickUse, OnCheckUse, KzUIUtils.ButtonClickError);
        Get<Button>().Click += Explain;
    }

    public void Show(string itemName)
    {
        var info = InfoPlayerItem.Get(itemName);
        Object.Name = this.itemName = itemName;
        textName.Content = KzUtils.TextColor(Cells.AsHeading(nameText), Common.normalColors[info.quality]);
        textDesc.Content = descText;
        imageQuality.Color = Common.qualityColors[info.quality];
        imageIcon.Sprite = KzUIUtils.LoadSprite("GUI/PlayerItemIcon", itemName) ?? KzUIUtils.LoadSprite("GUI/CommonIcon", "Unknown");
        buttonUse.Object.IsOn = info.useEnable;
        itemUse = info.useEnable ? UseOf(info) : null;
        Refresh();
    }

    static IPlayerItemUse UseOf(InfoPlayerItem info)
    {
        if (info.luaUse) return new PlayerItemUseLua(info.name);
        if (Registry<IPlayerItemUse>.Has("PlayerItemUse_" + info.name)) return Registry<IPlayerItemUse>.Make("PlayerItemUse_" + info.name);
        TavoLog.Info("ItemInfoPanel: Create ItemUse fail: " + info.name);
        return null;
    }

    public void Refresh()
    {
        textCount.Content = TavoLocalization.FormatType("Default", "PlayerItemCountTextFormat", shownAmount = amount);
        if (buttonUse.Object.IsOn) buttonUse.UpdateState();
    }

    // Some items are used up only after a question has been answered.
    protected override void Frame()
    {
        if (itemName != null && GameClient.isLoginOK && shownAmount != amount) Refresh();
    }

    bool OnCheckUse(TavoButton button)
    {
        if (amount > 0) return itemUse == null || itemUse.UseCheck(buttonUse);
        return button.Refuse("AmountNoEnough", nameText);
    }

    void OnClickUse(TavoButton button)
    {
        itemUse?.Use(buttonUse);
        Refresh();
    }

    void Explain()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoPopupFixWidthWindow.ShowMsg(descText, TavoPopupWindowHelper.GetPopupScreenPoint(Object.Rect, Vector2.Zero, 50));
    }
}
