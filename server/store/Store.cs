using Microsoft.Data.Sqlite;

namespace Lampwarden.Server;

/// <summary>
/// The one SQLite file that holds every player. Statements are written with their values in place, which travel as
/// parameters: <c>store.Run($"DELETE FROM mails WHERE id = {id}")</c>. A value that is such a text itself becomes a part of
/// the statement. Used by the <see cref="Worker"/>'s thread alone.
/// </summary>
public sealed class Store : IDisposable
{
    const int ReadOnly = 8, CannotOpen = 14;    // SQLite's own codes

    // In seconds, when another program holds the file: games wait fifteen.
    const int LongestWait = 10;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> prepared = [];

    /// <exception cref="UnauthorizedAccessException">The file, or one beside it, belongs to somebody else.</exception>
    internal Store(string file)
    {
        connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, ForeignKeys = true, DefaultTimeout = LongestWait }.ToString());
        try
        {
            connection.Open();
            // What was committed must survive a power cut, too, not only the end of the process.
            Run($"PRAGMA journal_mode = WAL");
            Run($"PRAGMA synchronous = FULL");
        }
        catch (SqliteException error)
        {
            connection.Dispose();
            if (error.SqliteErrorCode is ReadOnly or CannotOpen)
                throw new UnauthorizedAccessException($"{file} may not be used: {error.Message}", error);
            throw;
        }
    }

    public int Run(FormattableString statement) => Prepare(statement).ExecuteNonQuery();

    public List<T> Rows<T>(FormattableString query, Func<SqliteDataReader, T> read)
    {
        using var reader = Prepare(query).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(read(reader));
        return rows;
    }

    /// <summary>The first column of the first row; the type's default when there is none.</summary>
    public T? Value<T>(FormattableString query)
    {
        using var reader = Prepare(query).ExecuteReader();
        return reader.Read() && !reader.IsDBNull(0) ? reader.GetFieldValue<T>(0) : default;
    }

    /// <summary>Several statements without values.</summary>
    public void Script(string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        command.ExecuteNonQuery();
    }

    SqliteCommand Prepare(FormattableString statement)
    {
        var values = new List<object?>();
        var text = Write(statement, values);
        if (!prepared.TryGetValue(text, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = text;
            for (var i = 0; i < values.Count; i++) command.Parameters.Add(new SqliteParameter { ParameterName = "@p" + i });
            prepared[text] = command;
        }
        for (var i = 0; i < values.Count; i++) command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    static string Write(FormattableString statement, List<object?> values)
    {
        var words = statement.GetArguments().Select(argument =>
        {
            if (argument is FormattableString part) return Write(part, values);
            values.Add(argument);
            return "@p" + (values.Count - 1);
        });
        return string.Format(statement.Format, [.. words]);
    }

    public void Dispose()
    {
        foreach (var command in prepared.Values) command.Dispose();
        connection.Dispose();
    }
}
