namespace Lampwarden.Tools;

/// <summary>
/// The echoes of a room: eight long paths that feed each other, after a few short ones that smear what comes in.
/// </summary>
/// <param name="seconds">Until it is silent again.</param>
/// <param name="size">1 is a hall, 0.2 a cabin.</param>
/// <param name="dark">Above this pitch walls swallow the sound.</param>
sealed class Room(float seconds, float size, float dark)
{
    static readonly float[] paths = [0.0297f, 0.0371f, 0.0411f, 0.0437f, 0.0531f, 0.0613f, 0.0677f, 0.0743f];
    static readonly float[] smears = [0.0047f, 0.0036f, 0.0127f, 0.0093f];

    /// <summary>A short sound with its echoes, until they have died away.</summary>
    public Wave Around(Wave sound, float gain)
    {
        var whole = new Wave(sound.Length + Wave.Samples(seconds));
        whole.Add(sound.Left, sound.Right, 0, 1, 0);
        var answer = Answer([.. whole.Left.Zip(whole.Right, (left, right) => (left + right) / 2)]);
        whole.Add(answer.Left, answer.Right, 0, gain, 0);
        return whole;
    }

    /// <summary>What the room answers to a sound; it goes on for as long as the sound and no longer.</summary>
    public Wave Answer(float[] sound)
    {
        var answer = new Wave(sound.Length);
        var smearing = smears.Select(path => new float[1 + Wave.Samples(path * MathF.Sqrt(size))]).ToArray();
        var lines = paths.Select(path => new float[1 + Wave.Samples(path * size)]).ToArray();
        var keeps = lines.Select(line => MathF.Exp(-6.9f * line.Length / (seconds * Wave.Rate))).ToArray();
        var places = new int[8];
        var soft = new float[8];
        var swallow = MathF.Exp(-MathF.Tau * dark / Wave.Rate);
        Span<float> ends = stackalloc float[8];
        for (var i = 0; i < sound.Length; i++)
        {
            var input = sound[i];
            foreach (var line in smearing)
            {
                var place = i % line.Length;
                var old = line[place];
                line[place] = input + old * 0.6f;
                input = old - line[place] * 0.6f;
            }
            var sum = 0f;
            for (var n = 0; n < 8; n++)
            {
                var end = lines[n][places[n]];
                soft[n] = end + (soft[n] - end) * swallow;
                sum += ends[n] = soft[n] * keeps[n];
            }
            for (var n = 0; n < 8; n++)
            {
                lines[n][places[n]] = input + ends[n] - sum * 0.25f;
                if (++places[n] == lines[n].Length) places[n] = 0;
            }
            answer.Left[i] = ends[0] - ends[2] + ends[4] - ends[6];
            answer.Right[i] = ends[1] - ends[3] + ends[5] - ends[7];
        }
        answer.Scale(0.35f);
        return answer;
    }
}
