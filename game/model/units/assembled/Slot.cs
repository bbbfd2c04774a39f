using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Where the unit editor lists a slot.</summary>
public enum SlotShowPosition { Left, Right, TopLeft, TopRight, Bottom, Inside }

/// <summary>
/// A mount on a hull. Its object is a child of the hull's, tagged "Slot", and its name is what players' designs store:
/// it must never change.
/// </summary>
public class Slot : Component
{
    public const float SLOT_RADIUS = 8;
    public const int SlotInEditorLay = 30;
    public const int SlotInEditorLayMask = 1 << SlotInEditorLay;

    public PartSub slotEnable = PartSub.WeaponLight;
    public SlotShowPosition showPosition;

    /// <summary>The slot's facing relative to the ship, and the arc around it in which a weapon may turn; in degrees.</summary>
    public float rotate;
    public float range = 90;

    /// <summary>Whether the slot opens only when the hull has enough stars.</summary>
    public bool isStarUpUnlock;
    public int starRequire;

    public Part partPlugin;
    SlotRangeShow rangeShow;

    protected override void Created()
    {
        if (Object.Tag == "Slot" && Get<Collider>() is { } collider) collider.On = false;
    }

    public bool IsUnlock(int star) => !isStarUpUnlock || star >= starRequire;

    /// <summary>A weapon brings its own model. Everything else is a picture on its mount.</summary>
    public void ShowPart()
    {
        var sprite = partPlugin == null || partPlugin.partType is PartType.Weapon or PartType.MainFrame ? null
            : TavoResourceManager.instance.LoadAsset<Sprite>("Model/Part", "Sprite/" + partPlugin.Name);
        var picture = Object.Get<SpriteRenderer>();
        if (picture == null && sprite == null) return;
        if (picture == null) picture = Object.Add<SpriteRenderer>();
        picture.Sprite = sprite;
        picture.SortingLayer = SortingLayer.Unit;
        picture.Order = 1;
    }

    public bool ShowInLayer(SlotLayer slotLayer) => PartRTypeHelper.SlotLayerToSub(slotLayer).Contains(slotEnable);

    // ---- in the unit editor ----

    /// <summary>Shows the arc in which its weapon may turn.</summary>
    public void ShowRange()
    {
        if (rangeShow == null)
        {
            rangeShow = Resources.Load<Template>("Prefab/UnitMisc/SlotRangeShow").Copy<SlotRangeShow>(Object);
            rangeShow.Init(this);
        }
        rangeShow.Show();
    }

    public void HideRange(bool fade)
    {
        if (rangeShow != null) rangeShow.Hide(fade);
    }

    /// <summary>Lets a finger find the slot.</summary>
    public void MC_SlotCreateCollider()
    {
        if (Get<BoxCollider>() != null) return;
        Object.Layer = SlotInEditorLay;
        var collider = Object.Add<BoxCollider>();
        collider.size = new Vector2(SLOT_RADIUS * 2);
        collider.Reshape();
    }

    // Scripts may ask; parts are neither dropped onto the hull itself nor turned in their slots.
    public bool PluginTest(Part p) => false;
    public bool couldModifyRotate() => false;
    public void MC_SlotShow(Part p) { }
}
