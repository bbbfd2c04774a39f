using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The free-form attributes of a table's element.</summary>
public class Param : TavoXmlParam;
