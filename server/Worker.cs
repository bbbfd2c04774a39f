using System.Diagnostics;
using System.Net;
using System.Threading.RateLimiting;
using Lampwarden.Engine;
using Microsoft.Data.Sqlite;

namespace Lampwarden.Server;

/// <summary>
/// Everything that reads or changes players happens on this one thread, job after job, so nothing needs a lock and
/// nothing is ever half done. A job is kept whole or not at all; jobs that wait together share one commit, and each is
/// answered after it.
/// </summary>
public sealed class Worker : IDisposable
{
    const int JobsInOneCommit = 64;

    // The first of them waits for the last.
    static readonly TimeSpan longestCommit = TimeSpan.FromMilliseconds(10);

    sealed record Job(Action Do, Action<Exception?> Done)
    {
        public Exception? Error { get; set; }
    }

    const int Busy = 5, Locked = 6, Failing = 10, Full = 13;    // SQLite's own codes

    readonly FairQueue<Job> waiting = new();
    readonly Store store;
    readonly Players players;
    readonly Thread thread;
    readonly FixedWindowRateLimiter complaints = new(new FixedWindowRateLimiterOptions { PermitLimit = 1, Window = TimeSpan.FromMinutes(1) });

    internal Worker(Store store, Players players)
    {
        this.store = store;
        this.players = players;
        thread = new Thread(Work) { Name = "Players", IsBackground = true };
        thread.Start();
    }

    /// <param name="done">Runs after the commit, on the same thread; with the error when the job has left no trace.</param>
    /// <param name="household">Who asks; null for the server itself.</param>
    public void Post(Action job, Action<Exception?> done, IPAddress? household = null) => waiting.Add(household, new Job(job, done));

    public Task<T> Ask<T>(Func<T> question, IPAddress? household = null)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        T result = default!;
        Post(() => result = question(), error =>
        {
            if (error == null) answer.SetResult(result);
            else answer.SetException(error);
        }, household);
        return answer.Task;
    }

    void Work()
    {
        var jobs = new List<Job>();
        while (waiting.Wait(out var first))
        {
            jobs.Add(first);
            Exception? failure = null;
            var begun = Stopwatch.GetTimestamp();
            try
            {
                store.Run($"BEGIN");
                Try(first);
                while (jobs.Count < JobsInOneCommit && Stopwatch.GetElapsedTime(begun) < longestCommit && waiting.TryTake(out var next))
                {
                    jobs.Add(next);
                    Try(next);
                }
                store.Run($"COMMIT");
            }
            catch (Exception error)
            {
                // A full or failing disk: nothing of these jobs remains, and memory must not know more than the file.
                failure = new StoreFailed(error);
                Complain(error);
                players.ForgetAll();
                try { store.Run($"ROLLBACK"); } catch (SqliteException) { }
            }
            foreach (var job in jobs)
            {
                try { job.Done(failure ?? job.Error); }
                catch (Exception fault) { Log.Exception(fault, "Answering a player"); }
            }
            jobs.Clear();
            players.ForgetVisitors();
        }
    }

    // Logs that players cannot be saved. While the disk is full or fails, every player's every request ends here.
    void Complain(Exception error)
    {
        if (!complaints.AttemptAcquire().IsAcquired) return;
        if (error is not SqliteException { SqliteErrorCode: Full }) Log.Exception(error, "Saving players");
        else Log.Warning($"There is no room to save the players, and nobody can play on until there is: {error.Message}");
    }

    void Try(Job job)
    {
        players.LookAtClock();
        store.Run($"SAVEPOINT job");
        try
        {
            job.Do();
            players.Save();
            store.Run($"RELEASE job");
        }
        // No job is to blame for the disk: what it asked may well succeed a moment later.
        catch (Exception error) when (error is not SqliteException { SqliteErrorCode: Busy or Locked or Failing or Full })
        {
            store.Run($"ROLLBACK TO job");
            store.Run($"RELEASE job");
            players.ForgetTouched();
            job.Error = error;
        }
    }

    /// <summary>Does what waits and ends.</summary>
    public void Dispose()
    {
        waiting.End();
        thread.Join();
        complaints.Dispose();
    }
}

/// <summary>The disk refused; the same request may well succeed a moment later.</summary>
sealed class StoreFailed(Exception cause) : Exception("Players could not be saved.", cause);
