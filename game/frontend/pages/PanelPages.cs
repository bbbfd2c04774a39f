namespace Lampwarden.Game;

// Pages that are one panel.

public class KzQuestPage : LobbyPagePanel
{
    public QuestMainPanel mainPanel;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        mainPanel.Show();
        ChestLessons.Teach();
    }
}

public class KzPartShopPage : LobbyPagePanel
{
    public PartShopMainPanel mainPanel;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        Show(null, null, "", data, newOpenOrGoBack, subLabel == KzArmoryPage.subWindowName_PartWarehouse ? OnClickPartWarehouse : null);
        mainPanel.Show();
    }

    public void OnClickPartWarehouse() => PartWarehouseMsgBox.ShowSubWindow();
}

public class KzMailPage : LobbyPagePanel
{
    public MailMainPanel mainPanel;

    public static bool HasNewMail() => KzWorldData.HasNewMail;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        mainPanel.Show();
    }
}
