using System.Buffers;
using System.Diagnostics;
using System.IO.Pipelines;

namespace Lampwarden.Server;

/// <summary>A connection that is read no faster than games talk. The rest waits where it came from.</summary>
sealed class PatientPipe(IDuplexPipe line) : IDuplexPipe
{
    public PipeReader Input { get; } = new Reader(line.Input);
    public PipeWriter Output => line.Output;

    sealed class Reader(PipeReader source) : PipeReader
    {
        // In bytes. A player who sells a full warehouse says 250 KB at once.
        const double Burst = 512 << 10, EachSecond = 32 << 10;

        ReadOnlySequence<byte> heard;
        double ahead;
        long lastHeard = Stopwatch.GetTimestamp();

        public override async ValueTask<ReadResult> ReadAsync(CancellationToken cancel = default)
        {
            if (ahead > Burst) await Task.Delay(TimeSpan.FromSeconds((ahead - Burst) / EachSecond), cancel);
            else await Task.Yield();    // who always has more to say would keep a thread to himself
            var result = await source.ReadAsync(cancel);
            heard = result.Buffer;
            return result;
        }

        public override bool TryRead(out ReadResult result)
        {
            result = default;
            if (ahead > Burst || !source.TryRead(out result)) return false;
            heard = result.Buffer;
            return true;
        }

        public override void AdvanceTo(SequencePosition consumed) => AdvanceTo(consumed, consumed);

        public override void AdvanceTo(SequencePosition consumed, SequencePosition examined)
        {
            var passed = Stopwatch.GetElapsedTime(lastHeard).TotalSeconds;
            lastHeard = Stopwatch.GetTimestamp();
            ahead = Math.Max(0, ahead - passed * EachSecond) + heard.Slice(0, consumed).Length;
            source.AdvanceTo(consumed, examined);
        }

        public override void CancelPendingRead() => source.CancelPendingRead();
        public override void Complete(Exception? exception = null) => source.Complete(exception);
    }
}
