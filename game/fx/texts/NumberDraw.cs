using System.Globalization;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Numbers made of painted digits, in three colours, that hop towards the middle of the field and fade.</summary>
public class NumberDraw : Component
{
    const float speed = 200, moveTime = 0.2f, speedCrit = 400, moveTimeCrit = 0.1f, fadeTime = 0.5f, showTime = 0.75f, depth = -5;
    const int madeInAdvance = 50;

    /// <summary>A set of digits begins with this character.</summary>
    const char firstSign = ',';

    sealed class NumberItem
    {
        public readonly List<SpriteRenderer> numberList = [];
        public bool crit;
        public float timer;
        public Vector2 dir;
    }

    static NumberDraw m_Instance;

    readonly Queue<SpriteRenderer> m_NumberQueue = [];
    readonly List<NumberItem> m_Items = [];
    Sprite[] green, yellow, red;

    public static NumberDraw instance
    {
        get
        {
            if (m_Instance == null) Init();
            return m_Instance;
        }
    }

    public static void Init() => m_Instance = new SceneObject("NumberDraw", Scene.Find("Misc") ?? new SceneObject("Misc")).Add<NumberDraw>();

    protected override void Created()
    {
        green = Resources.LoadSheet<Sprite>("Misc/Image/number");
        yellow = Resources.LoadSheet<Sprite>("Misc/Image/number2");
        red = Resources.LoadSheet<Sprite>("Misc/Image/number3");
        Alloc(madeInAdvance);
    }

    public void DrawDamageUnit(int number, int damagedFaction, Vector3 p, bool crit) =>
        DrawNumber(damagedFaction == Common.playerFaction ? red : green, number, p, crit);

    public void DrawDamageShield(int number, int damagedFaction, Vector3 p, bool crit) => DrawNumber(yellow, number, p, crit);
    public void DrawDamageArmor(int number, int damagedFaction, Vector3 p, bool crit) => DrawNumber(red, number, p, crit);
    public void DrawNumberGreen(int number, Vector3 p, bool crit = false) => DrawNumber(green, number, p, crit);
    public void DrawNumberYellow(int number, Vector3 p, bool crit = false) => DrawNumber(yellow, number, p, crit);
    public void DrawNumberRed(int number, Vector3 p, bool crit = false) => DrawNumber(red, number, p, crit);

    void DrawNumber(Sprite[] digits, int number, Vector3 p, bool crit)
    {
        var signs = number.ToString(CultureInfo.InvariantCulture).Select(sign => digits[sign - firstSign]).ToArray();
        Alloc(signs.Length);
        var item = new NumberItem { crit = crit, dir = new Vector2(Dice.Looks.Range(-0.5f, 0.5f), p.Y > 0 ? -1 : 1) };
        var scale = crit ? 2 : 1;
        var left = p.X - signs.Sum(sign => sign.Area.Size.X) * scale / 2;
        foreach (var sign in signs)
        {
            var digit = m_NumberQueue.Dequeue();
            digit.Sprite = sign;
            digit.Color = Color.White;
            digit.On = true;
            digit.Object.LocalScale = new Vector2(scale);
            digit.Object.Position = new Vector3(left - sign.Area.Min.X * scale, p.Y, depth);
            left += sign.Area.Size.X * scale;
            item.numberList.Add(digit);
        }
        m_Items.Add(item);
    }

    void Alloc(int count)
    {
        while (m_NumberQueue.Count < count)
        {
            var digit = new SceneObject("Number", Object).Add<SpriteRenderer>();
            digit.SortingLayer = SortingLayer.UIInGame;
            digit.On = false;
            m_NumberQueue.Enqueue(digit);
        }
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        foreach (var item in m_Items)
        {
            item.timer += Clock.Delta;
            foreach (var digit in item.numberList) Step(item, digit);
        }
        m_Items.RemoveAll(static item => item.timer > showTime);
    }

    void Step(NumberItem item, SpriteRenderer digit)
    {
        if (item.timer > showTime)
        {
            digit.On = false;
            m_NumberQueue.Enqueue(digit);
            return;
        }
        if (item.timer < (item.crit ? moveTimeCrit : moveTime)) digit.Object.Position2 += item.dir * (item.crit ? speedCrit : speed) * Clock.Delta;
        if (item.timer > fadeTime) digit.SetAlpha((showTime - item.timer) / (showTime - fadeTime));
    }
}
