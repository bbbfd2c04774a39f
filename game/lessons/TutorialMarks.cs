using Lampwarden.Engine;

namespace Lampwarden.Game;

// Components by which lessons know objects of the lobby.

/// <summary>Marks what opens the menu. No lesson uses it at present.</summary>
public class Tutorial_OpenMenu : Component;

/// <summary>Marks what opens the research. No lesson uses it at present.</summary>
public class Tutorial_OpenResearch : Component;

/// <summary>Notes on this machine that the prize of the first mission has been shown. No lesson uses it at present.</summary>
public class Tutorial_Pass1Reward : Component
{
    public const int reward = 7000;

    protected override void Enabled()
    {
        if (KzProgressSetting.instance.GetFirstReward) return;
        KzProgressSetting.instance.GetFirstReward = true;
        KzProgressSetting.Save();
    }
}

/// <summary>The view under which scripts may hang windows of their own. It listens to no message. No script uses it at present.</summary>
public class UIOverlaySystemView : TavoView;
