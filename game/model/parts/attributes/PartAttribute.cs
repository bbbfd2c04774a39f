namespace Lampwarden.Game;

/// <summary>One number or fact of a part, as the battle reads it and as the part panels show it.</summary>
public interface PartAttribute
{
    string GetNameText();

    /// <summary>The total, with what was added to it marked.</summary>
    string GetValueText();
    string GetTotalText();
    string GetAddText();
    string ToTextString();

    /// <summary>The line for what it is now, or for what one more level or star would bring.</summary>
    string ToTextString(Part part, PartAttributeShowContent content);
    string ToDetailDescText(Part part);

    /// <summary>Panels list the lowest first.</summary>
    float sort { get; }
}

/// <summary>An attribute whose texts hold inline icons.</summary>
public interface PartAttributeIcon : PartAttribute;

public enum PartAttributeShowContent { Current, LevelUpAdd, StarUpAdd }

/// <summary>What all kinds have in common: a name from the texts, a place in the list, one line.</summary>
public abstract class PartAttributeLine(string descKey) : PartAttribute
{
    public readonly string descKey = descKey;
    public float sort { get; set; } = PartAttributeConfig.GetSort(descKey);

    public virtual string GetNameText() => PartAttributeConfig.GetAttribueName(descKey);
    public abstract string GetValueText();
    public virtual string GetTotalText() => GetValueText();
    public virtual string GetAddText() => "";
    public virtual string ToTextString() => GetNameText() + PartAttributeConfig.space + GetValueText();
    public virtual string ToTextString(Part part, PartAttributeShowContent content) =>
        content == PartAttributeShowContent.Current ? ToTextString() : "";
    public abstract string ToDetailDescText(Part part);

    protected string Describe(Part part, params object[] args) => PartAttributeConfig.GetAttribueDesc(part, descKey, args);
}
