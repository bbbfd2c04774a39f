using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>When an event acts: after a delay, and then again and again until the battle stops.</summary>
public class Rhythm
{
    // The time between two waves and the time before the first, in seconds of game time.
    public float interval = 30, delay = 10;

    /// <summary>How often the event acts; 0 or less for ever.</summary>
    public int maxWave;
    public int curWave;

    /// <summary>Reads interval, delay and number from three fields in a row.</summary>
    public void Read(EventLine line, int firstField)
    {
        interval = line.Float(firstField);
        delay = line.Float(firstField + 1);
        maxWave = line.Int(firstField + 2);
    }

    /// <param name="afterWave">What is waited for between two waves; by default the interval.</param>
    public IEnumerator Repeat(Action wave, Func<object> afterWave = null)
    {
        yield return Wait.Seconds(delay);
        while (!KzBattle.isGameStop)
        {
            wave();
            curWave++;
            if (maxWave > 0 && curWave >= maxWave) yield break;
            yield return afterWave != null ? afterWave() : Wait.Seconds(interval);
        }
    }
}
