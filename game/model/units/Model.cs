using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>How a unit, a part or a projectile looks.</summary>
public class Model : Component
{
    public InfoModel infoModel;
    public InfoEffectList infoEffectList;
    public Color color;
    public float scale = 1;
    public int faction;

    /// <param name="scale">0 leaves the template's size.</param>
    public void New(InfoModel infoModel, InfoEffectList effectList, Color color, int faction, float scale, string skinName)
    {
        this.infoModel = infoModel;
        this.color = color;
        this.faction = faction;
        if (scale > 0)
        {
            this.scale = scale;
            Object.LocalScale *= new Vector2(scale);
        }
        infoEffectList = new InfoEffectList();
        if (infoModel != null) infoEffectList.Merge(infoModel.effectList);
        infoEffectList.Merge(effectList);
    }
}
