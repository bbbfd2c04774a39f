namespace Lampwarden.Framework;

/// <summary>
/// An amount as players read it. The setters return it, so that it is written in one go:
/// <c>new TavoAmount(5000).Abbreviate().Prefix("x").ErrorCheck(balance &lt; 5000).ToString()</c>
/// </summary>
public class TavoAmount
{
    public enum Format { None, Abbreviated, ThousandSeparated }
    public enum Unit { K, M, B }

    public const int K = 1000, M = 1000000, B = 1000000000;

    public int amount;
    public Format format;
    public bool error;
    public string prefix = "", postfix = "", textFormat = "", textFormatParam1 = "";

    public TavoAmount(int a) => amount = a;

    public static implicit operator int(TavoAmount a) => a.amount;

    public TavoAmount Abbreviate()
    {
        format = Format.Abbreviated;
        return this;
    }

    public TavoAmount ThousandSeparate()
    {
        format = Format.ThousandSeparated;
        return this;
    }

    /// <summary>True shows the amount in red.</summary>
    public TavoAmount ErrorCheck(bool e)
    {
        error = e;
        return this;
    }

    public TavoAmount Prefix(string x)
    {
        prefix = x;
        return this;
    }

    public TavoAmount Postfix(string x)
    {
        postfix = x;
        return this;
    }

    /// <summary>A text around the amount, which stands at {0}; {1} is the given word.</summary>
    public TavoAmount TextFormat(string x, string param1)
    {
        textFormat = x;
        textFormatParam1 = param1;
        return this;
    }

    public override string ToString() => Dress(Number());

    /// <summary>A cost against what the player has: "15K/9000".</summary>
    public string ToString(int balance) => Dress($"{Number()}/{balance}");

    string Number() => format switch
    {
        Format.ThousandSeparated => amount.ToString("N0"),
        Format.Abbreviated when amount >= 10 * M => Short((float)amount / M) + Unit.M,
        Format.Abbreviated when amount >= 10 * K => Short((float)amount / K) + Unit.K,
        _ => amount.ToString(),
    };

    // Cut after the fourth digit, never rounded: a player must not see more than there is.
    static string Short(float value)
    {
        var text = value.ToString("G7");
        var digits = 0;
        for (var i = 0; i < text.Length; i++)
            if (char.IsDigit(text[i]) && ++digits == 4) return text[..(i + 1)];
        return text;
    }

    string Dress(string text)
    {
        if (!string.IsNullOrEmpty(prefix)) text = prefix + text;
        if (!string.IsNullOrEmpty(postfix)) text = text + " " + postfix;
        if (!string.IsNullOrEmpty(textFormat)) text = TavoLocalization.FillIn(textFormat, text, textFormatParam1);
        return error ? Palette.Red.Write(text) : text;
    }
}
