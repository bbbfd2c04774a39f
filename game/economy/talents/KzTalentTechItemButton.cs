using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One talent, which its object is named after. The first press tells what it does, each further one learns a level.</summary>
public class KzTalentTechItemButton : Component, IPointerDown
{
    static readonly Color dimIcon = Styles.Color("strongEdge");

    Text textLevel, textName;
    Image imageIcon;
    SceneObject learnedMark;

    public KzTalentTechType techType { get; private set; }

    static DataTalentTechList talents => KzWorldData.talentTech;
    int level => talents.GetTech(techType);
    int maxLevel => KzTalentTechDefine.Get(techType).maxLevel;

    protected override void Created()
    {
        if (!Enum.TryParse<KzTalentTechType>(Name, out var type) || KzTalentTechDefine.Get(type) == null)
        {
            Object.IsOn = false;
            return;
        }
        techType = type;
        imageIcon = Object.Find("Icon").Get<Image>();
        textLevel = Object.Find("Text").Get<Text>();
        textName = Object.Find("Name").Get<Text>();
        learnedMark = Object.Find("Learned");
        imageIcon.Sprite = KzUIUtils.LoadSprite("GUI/TechIcon", Name);
        textName.Content = TavoLocalization.GetCore("TalentTech", Name);
    }

    public void Show() => Set();

    public void Set()
    {
        var isOpen = talents.IsTechEnable(techType);
        textLevel.Content = $"{level}/{maxLevel}";
        textLevel.Color = isOpen ? Palette.Amber : Palette.Faint;
        imageIcon.Color = isOpen ? Color.White : dimIcon;
        textName.Color = isOpen ? Color.White : Palette.Faint;
        learnedMark.IsOn = level > 0;
    }

    public void OnPointerDown(PointerEvent data)
    {
        if (KzPopupTechInfoWindow.isInShown && KzPopupTechInfoWindow.curTechType == techType) Learn();
        else
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
            KzPopupTechInfoWindow.ShowTech(techType, Object.Rect);
        }
    }

    void Learn()
    {
        var obstacle = !talents.IsTechEnable(techType) ? "NoReachFront"
            : level >= maxLevel ? "MaxLevelLimit"
            : talents.techPointLeft < 1 ? "NoEnoughTalentTechPoint"
            : null;
        KzAudioPlayer.PlayOneShot(obstacle == null ? KzAudio.UIUnlock : KzAudio.UIError);
        if (obstacle != null)
        {
            KzPopupTechInfoWindow.HideTech();
            KzUIUtils.PopText(this, KzUIUtils.Msg(obstacle));
            return;
        }
        talents.LevelUpTech(techType);
        Set();
    }
}
