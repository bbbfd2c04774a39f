using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Lets the sound of its object swell and die away, in game time. Nothing uses it at present.</summary>
[Needs(typeof(AudioSource))]
public class TavoAudioPlayer : Component
{
    public enum State { None, Starting, Playing, Ending }

    /// <summary>In how many seconds the sound swells and dies away; 0 is at once.</summary>
    public float startTime, endTime;

    AudioSource source;
    float dstVolumn;
    State state;
    Routine ending;

    protected override void Created()
    {
        source = Get<AudioSource>();
        dstVolumn = source.Volume;
        if (source.PlaysAtStart) Begin();
    }

    void Begin()
    {
        state = startTime > 0 ? State.Starting : State.Playing;
        source.Volume = startTime > 0 ? 0 : dstVolumn;
    }

    public void Play()
    {
        if (source.Clip == null || source.IsPlaying) return;
        Begin();
        source.Play();
        ending?.Stop();
        if (!source.Loop && endTime > 0) ending = Run(StopAfter(source.Clip.Length - endTime));
    }

    IEnumerator StopAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        Stop();
    }

    public void Stop()
    {
        if (source.Clip == null || !source.IsPlaying) return;
        if (endTime > 0) state = State.Ending;
        else Silence();
    }

    void Silence()
    {
        source.Stop();
        state = State.None;
    }

    protected override void Frame()
    {
        if (state == State.Ending)
        {
            source.Volume = Maths.MoveTowards(source.Volume, 0, dstVolumn / endTime * Clock.Delta);
            if (source.Volume >= 0.001f) return;
            source.Volume = 0;
            Silence();
        }
        else if (state == State.Starting)
        {
            source.Volume = Maths.MoveTowards(source.Volume, dstVolumn, dstVolumn / startTime * Clock.Delta);
            if (source.Volume <= dstVolumn - 0.001f) return;
            source.Volume = dstVolumn;
            state = State.Playing;
        }
    }
}
