using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One message, with a button for each answer.</summary>
public class UIServerMessageGridPanel : Component
{
    // An invisible sign before each sentence. It makes the sentence run from left to right even when a Hebrew name begins it.
    const char runsRight = '\u200E';

    public TavoNetButton[] buttonChocies = [];
    public Text textName, textTime;

    [NotAuthored] public ServerMessage message;

    protected override void Created()
    {
        foreach (var button in buttonChocies) button.AddListener(OnClickButton, null, null);
    }

    public void Init(ServerMessage message)
    {
        this.message = message;
        textName.Content = runsRight + message.text;
        textTime.Content = $"{message.sendTime:yyyy-MM-dd}";
        var answers = message is ServerMessageMultiChocie question ? question.chocieNames : [message.ackChocieName];
        for (var i = 0; i < buttonChocies.Length; i++)
        {
            buttonChocies[i].Object.IsOn = i < answers.Length;
            if (i < answers.Length) buttonChocies[i].textTitle.Content = TavoLocalization.GetScene("ServerMessageChocieName", answers[i]);
        }
    }

    // The row is gone as soon as the request is made. What came of it is told when the server has agreed.
    void OnClickButton(TavoButton button)
    {
        if (message is ServerMessageMultiChocie question)
        {
            var choice = Array.IndexOf(buttonChocies, button);
            question.Chocie(question.chocieNames[choice])?.AddRspSucc(_ => Tell(question.chocieMessages[choice]));
            return;
        }
        var request = message.Ack();
        if (message is ServerMessageCustom gift) request.AddRspSucc(_ => Tell(gift.ackMessage));
    }

    public static void Tell(string outcome)
    {
        if (outcome != "") TavoPopupTextWindow.ShowMsg(outcome, TavoPopupWindowHelper.GetCenterPoint(), 3);
    }
}
