using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum ItemType { Part, Money, Bill }

public class ItemData
{
    public ItemType type;
    public int value;
    public PartType partType;
    public int quality;
    public bool special;
    public string specialName = "";
    public float qualityProbAdd;
}

/// <summary>Something that floats in space and flies to whoever picks it up.</summary>
public class Item : Component
{
    /// <summary>An item has arrived when it is within this many of the collector's radii.</summary>
    const float PICK_RADIUS_SCALE = 1.1f;
    const float MOVE_SPEED_A = 800;

    public Sprite billSprite, moneySprite, partSprite;

    readonly Rocking rocking = new(30);
    ItemData m_ItemData;
    Unit m_Collector;
    SpriteRenderer m_Icon;
    float m_MoveSpeed = 400;

    [NotAuthored]
    public ItemData itemData
    {
        get => m_ItemData;
        set
        {
            m_ItemData = value;
            m_Icon.Sprite = value.type switch { ItemType.Part => partSprite, ItemType.Money => moneySprite, _ => billSprite };
        }
    }

    protected override void Created() => m_Icon = Object.Find("Icon").Get<SpriteRenderer>();

    public void pick(SceneObject who) => m_Collector = who.Get<Unit>();
    public bool isPicked() => m_Collector != null;

    protected override void Frame()
    {
        if (Common.pause) return;
        rocking.Step(m_Icon.Object);
        if (!isPicked()) return;

        if ((m_Collector.position - Object.Position2).Length() < PICK_RADIUS_SCALE * m_Collector.boundRadius) Object.Destroy();
        else Object.Position2 = Maths.MoveTowards(Object.Position2, m_Collector.position, m_MoveSpeed * Clock.Delta);
        m_MoveSpeed += MOVE_SPEED_A * Clock.Delta;
    }
}
