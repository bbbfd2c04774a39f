using System.Xml;
using Lampwarden.Engine;
using XmlNode = Lampwarden.Engine.XmlNode;

namespace Lampwarden.Tests.Content;

static class ContentXml
{
    /// <summary>The words of a file as they stand there, or null and a mistake if it is broken.</summary>
    public static XmlNode Read(Mistakes mistakes, ContentFile file)
    {
        try
        {
            using var stream = file.Open();
            return XmlNode.Parse(stream, file.Place);
        }
        catch (XmlException broken)
        {
            mistakes.Add($"{file.Place}:{broken.LineNumber}", broken.Message);
            return null;
        }
    }
}
