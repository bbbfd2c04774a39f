using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Icons for texts, on one texture.</summary>
public class SpriteAsset
{
    /// <summary>A digit that texts can name it by.</summary>
    public int Id;

    /// <summary>None of its icons moves.</summary>
    public bool IsStatic = true;
    public Texture TexSource;
    public List<SpriteInforGroup> ListSpriteGroup = [];
}

/// <summary>An icon, as one picture or as several that follow each other.</summary>
public class SpriteInforGroup
{
    /// <summary>What texts call it.</summary>
    public string Tag = "";
    public List<SpriteInfor> ListSpriteInfor = [];

    /// <summary>Its height in a text, and how much wider than high it is.</summary>
    public float Size, Width = 1;
}

public class SpriteInfor
{
    public int Id;
    public string Name = "", Tag = "";
    public Sprite Sprite;

    /// <summary>The corners on the texture: lower left, lower right, upper right, upper left.</summary>
    public Vector2[] Uv = [];
}

/// <summary>The pictures of a sheet serve as icons by their names.</summary>
sealed class SpriteAssetLoader : Loader<SpriteAsset>
{
    public override string[] Extensions => [".icons"];
    public override SpriteAsset Read(ContentFile file) => Of(file.ReadText().Trim());
    public override SpriteAsset Find(string path) => Of(path);

    static SpriteAsset Of(string sheet)
    {
        var sprites = Resources.LoadSheet<Sprite>(sheet);
        if (sprites.Length == 0) return null;
        var asset = new SpriteAsset { TexSource = sprites[0].Texture };
        foreach (var sprite in sprites)
        {
            var name = sprite.Name;
            var uv = sprite.Uv;
            var size = sprite.Area.Size;
            asset.ListSpriteGroup.Add(new SpriteInforGroup
            {
                Tag = name, Size = size.Y, Width = size.X / size.Y,
                ListSpriteInfor = [new SpriteInfor
                {
                    Name = name, Tag = name, Sprite = sprite,
                    Uv = [uv.Min, new Vector2(uv.Max.X, uv.Min.Y), uv.Max, new Vector2(uv.Min.X, uv.Max.Y)],
                }],
            });
            if (sprite.Texture != asset.TexSource) TavoLog.Error($"The icon \"{name}\" of \"{sheet}\" lies on another page than the first one.");
        }
        return asset;
    }
}
