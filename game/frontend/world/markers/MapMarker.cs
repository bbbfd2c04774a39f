using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Something on a map that answers a tap, but not a drag of the map that happens to begin on it.</summary>
public abstract class MapMarker : Component, IPointerDown, IPointerUp
{
    Press press;
    bool hasStarted;

    /// <param name="point">On the screen.</param>
    protected abstract void OnTap(Vector2 point);

    /// <summary>Looks at the player's data. Called whenever the map is shown, since the lobby outlives battles.</summary>
    public virtual void Reload() { }

    protected override void Start()
    {
        hasStarted = true;
        Reload();
    }

    protected override void Enabled()
    {
        if (hasStarted) Reload();
    }

    public virtual void OnPointerDown(PointerEvent data) => press.Begin();

    public void OnPointerUp(PointerEvent data)
    {
        if (press.IsTap(data) || TavoUIGuide.isGuiding) OnTap(data.Position);
    }

    protected static string After(int missionId) => TavoLocalization.FormatUIType("Map", "OpensAfter", KzUtils.GetMissionIdStr(missionId));

    protected static void HoldCamera()
    {
        if (KzWorldMapCamera.current != null) KzWorldMapCamera.current.LockForAMoment();
    }

    protected static void Refuse(string sceneText, Vector2 point)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        TavoPopupFixWindow.ShowMsg(TavoLocalization.GetScene(sceneText), point);
    }

    protected static void GoTo(string page, KzAudio sound)
    {
        HoldCamera();
        KzLobbyMain.pageManager.Show(page);
        KzAudioPlayer.PlayOneShot(sound);
    }
}

/// <summary>A place that is closed at first. Until it opens only its shadow is seen, with what it waits for.</summary>
public abstract class GatedMarker : MapMarker
{
    public SceneObject iconMain, iconLocked;
    public WorldText textLocked;

    protected abstract bool isOpen { get; }
    protected abstract string condition { get; }

    public override void Reload()
    {
        iconMain.IsOn = isOpen;
        iconLocked.IsOn = !isOpen;
        textLocked.Content = condition;
    }

    protected override void Frame()
    {
        if (!iconMain.IsOn && isOpen) Reload();
    }
}

/// <summary>A marker that opens at a player level.</summary>
public abstract class LevelMarker : GatedMarker
{
    protected abstract int openLevel { get; }
    protected abstract void Open(Vector2 point);

    protected override bool isOpen => GameClient.isLoginOK && KzWorldData.playerBase.level >= openLevel;
    protected override string condition => TavoLocalization.Format("LevelText", openLevel);

    protected sealed override void OnTap(Vector2 point)
    {
        if (isOpen) Open(point);
        else Deny(KzUIUtils.Msg("OpenLevelConditionRequire", openLevel), point);
    }

    protected static void Deny(string reason, Vector2 point)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        TavoPopupTextWindow.ShowMsg(reason, point, 3);
    }
}

/// <summary>Writes a text of the language files on a map.</summary>
[Needs(typeof(WorldText))]
public class MapCaption : Component
{
    /// <summary>As in templates of the interface: "UI/Map/Home".</summary>
    public string path = "";

    protected override void Start()
    {
        if (path != "") Get<WorldText>().Content = TavoLocalization.GetByPath(path);
    }
}
