using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>An enumeration value that is saved as its number, so that it outlives a change of names. Nothing uses it at present.</summary>
public class SerizlizableMultipleValueEnum<TEnum> : IXmlSelf where TEnum : struct, Enum
{
    TEnum mEnumValue;

    public SerizlizableMultipleValueEnum() { }
    public SerizlizableMultipleValueEnum(TEnum enumValue) => mEnumValue = enumValue;

    public TEnum EnumValue => mEnumValue;

    public void WriteXml(XmlNode node)
    {
        var value = new XmlNode("EnumValue");
        value.Add(XmlClass.Write(Convert.ToInt32(mEnumValue), "int"));
        node.Add(value);
    }

    public void ReadXml(XmlNode node, Mistakes mistakes)
    {
        foreach (var value in node.ChildrenNamed("EnumValue"))
            if (value.Child("int") is { } number && XmlClass.Read(typeof(int), number, mistakes) is { } read)
                mEnumValue = (TEnum)Enum.ToObject(typeof(TEnum), read);
    }
}
