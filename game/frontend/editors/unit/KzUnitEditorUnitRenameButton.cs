using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Turns the ship's name into a field, and sends the new one at once.</summary>
[Needs(typeof(Button))]
public class KzUnitEditorUnitRenameButton : UnitPageWidget
{
    /// <summary>The characters that no name may hold: they would be taken for markup, or break the line.</summary>
    const string dropped = "\"'<>\n\r\t";

    /// <summary>The tap that ends the typing may be on this very button, and shall not begin it again.</summary>
    const float restTime = 0.25f;

    public TextField inputField;
    public AssembleUnitInfo_NickName infoName;

    /// <summary>The ship that is being renamed.</summary>
    CustomUnit unit;

    public override void SceneInit()
    {
        Get<Button>().Click += Begin;
        inputField.EditingEnded += OnEditingEnded;
        events.onSlotLayerChange += (_, _) => End();
    }

    void Begin()
    {
        if (!events.curUnit.Lives(out var ship)) return;
        Feedback.Click();
        Get<Button>().Interactable = false;
        if (unit == null)
        {
            unit = ship;
            ShowField(true);
            inputField.Content = ship.nickName;
        }
        inputField.Focus();
        inputField.Select(0, inputField.Content.Length);
    }

    void OnEditingEnded(string typed)
    {
        if (unit == null) return;
        var name = string.Concat(typed.Where(letter => !dropped.Contains(letter))).Trim();
        if (name == "" || name == unit.nickName || !Deals.canSend) End();
        else if (KzUtils.NameInputCheck(name, out var fault, out var isBadWord)) Rename(name);
        else
        {
            Feedback.Refuse(this, fault, -2.5f);
            if (isBadWord) End();
            else Get<Button>().Interactable = true;    // any other fault stays in the field, to be corrected, and the pencil leads back there
        }
    }

    void Rename(string name)
    {
        unit.SetNickName(name);
        KzWorldData.customUnits.LazyPush();
        infoName.MC_Show(unit);
        End();
    }

    void End()
    {
        if (unit == null) return;
        unit = null;
        ShowField(false);
        Tween.After(restTime, () => Get<Button>().Interactable = true).OnRealTime().Tag(this);
    }

    void ShowField(bool isTyping)
    {
        inputField.Object.IsOn = isTyping;
        infoName.Object.IsOn = !isTyping;
    }
}
