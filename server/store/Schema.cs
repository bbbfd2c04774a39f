namespace Lampwarden.Server;

/// <summary>
/// The tables, as steps from one version of the file to the next. A step that players' files have gone through is never
/// changed again: add one at the end.
/// </summary>
static class Schema
{
    static readonly string[] steps =
    [
        """
        CREATE TABLE facts (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;

        CREATE TABLE accounts (
            id TEXT PRIMARY KEY,
            device BLOB,                -- digest of the device's secret
            phone TEXT, email TEXT,     -- null for guests
            salt BLOB, password BLOB,
            frozen INTEGER NOT NULL DEFAULT 0,
            removed INTEGER             -- when a guest was given up; purged later
        ) WITHOUT ROWID;
        CREATE UNIQUE INDEX accounts_phone ON accounts (phone) WHERE phone IS NOT NULL;
        CREATE UNIQUE INDEX accounts_email ON accounts (email) WHERE email IS NOT NULL;
        CREATE INDEX accounts_device ON accounts (device);

        CREATE TABLE logins (
            token BLOB PRIMARY KEY,     -- digest of what the player's device holds
            account TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
            device BLOB NOT NULL,
            used INTEGER NOT NULL
        ) WITHOUT ROWID;
        CREATE INDEX logins_account ON logins (account);

        CREATE TABLE players (
            id TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE,
            nickName TEXT NOT NULL UNIQUE COLLATE NOCASE,
            avatar TEXT NOT NULL DEFAULT '',
            nickNameModifyCount INTEGER NOT NULL DEFAULT 1
        ) WITHOUT ROWID;

        CREATE TABLE sections (
            player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
            name TEXT NOT NULL,
            data TEXT NOT NULL,
            PRIMARY KEY (player, name)
        );

        CREATE TABLE mails (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
            title TEXT NOT NULL, text TEXT NOT NULL,    -- names of texts in the language files, or plain
            attachments TEXT NOT NULL DEFAULT '[]',
            sent INTEGER NOT NULL, expires INTEGER NOT NULL,
            open INTEGER NOT NULL DEFAULT 0, claimed INTEGER NOT NULL DEFAULT 0
        );
        CREATE INDEX mails_player ON mails (player);

        -- Battles between players' fleets, as both sides see them later.
        CREATE TABLE battles (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            mode TEXT NOT NULL,                         -- 'cruise' or 'p5v5'
            attacker TEXT NOT NULL REFERENCES players ON DELETE CASCADE, attackerFleet INTEGER NOT NULL,
            defender TEXT NOT NULL, defenderFleet INTEGER NOT NULL,
            time INTEGER NOT NULL,
            result INTEGER NOT NULL DEFAULT 0,          -- 0 open, 2 won by the attacker, 3 lost
            attackerRead INTEGER NOT NULL DEFAULT 8, defenderRead INTEGER NOT NULL DEFAULT 8,
            attackerData TEXT NOT NULL, defenderData TEXT NOT NULL
        );
        CREATE INDEX battles_attacker ON battles (attacker, mode);
        CREATE INDEX battles_defender ON battles (defender, mode);
        """,
        """
        ALTER TABLE players ADD COLUMN seen INTEGER NOT NULL DEFAULT 0;    -- when they were last there

        DROP TABLE mails;
        CREATE TABLE mails (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
            kind TEXT NOT NULL, details TEXT NOT NULL,      -- the name of its texts in the language files, and what they tell
            attachments TEXT NOT NULL,
            sent INTEGER NOT NULL, expires INTEGER NOT NULL,
            open INTEGER NOT NULL DEFAULT 0, claimed INTEGER NOT NULL DEFAULT 0
        );
        CREATE INDEX mails_player ON mails (player);

        -- A friendship has a row for each of the two.
        CREATE TABLE friends (
            player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
            friend TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
            since INTEGER NOT NULL, fuelSent INTEGER,
            PRIMARY KEY (player, friend)
        ) WITHOUT ROWID;
        CREATE INDEX friends_friend ON friends (friend);

        -- What a player must be told, until they say that they know.
        CREATE TABLE messages (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
            sender TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
            name TEXT NOT NULL, sent INTEGER NOT NULL
        );
        CREATE INDEX messages_player ON messages (player);

        -- Fleets that others may meet.
        CREATE TABLE targets (
            mode TEXT NOT NULL, player TEXT NOT NULL REFERENCES players ON DELETE CASCADE, fleet INTEGER NOT NULL,
            score INTEGER NOT NULL,
            PRIMARY KEY (mode, player, fleet)
        ) WITHOUT ROWID;
        CREATE INDEX targets_score ON targets (mode, score);

        -- The lists of the present week. A player's own points have fleet 0.
        CREATE TABLE ranks (
            list TEXT NOT NULL, player TEXT NOT NULL REFERENCES players ON DELETE CASCADE, fleet INTEGER NOT NULL,
            score INTEGER NOT NULL, win INTEGER NOT NULL DEFAULT 0, lose INTEGER NOT NULL DEFAULT 0, reached INTEGER NOT NULL,
            PRIMARY KEY (list, player, fleet)
        ) WITHOUT ROWID;
        CREATE INDEX ranks_score ON ranks (list, score DESC, reached);
        """,
        "CREATE INDEX battles_result ON battles (result, time);",    // open ones are looked for all the time
        "CREATE INDEX accounts_email_any_case ON accounts (email COLLATE NOCASE);",
        """
        -- Each week has lists of its own, named by its end: a clock that was ahead comes back to them.
        CREATE TABLE weekRanks (
            week INTEGER NOT NULL, list TEXT NOT NULL, player TEXT NOT NULL REFERENCES players ON DELETE CASCADE, fleet INTEGER NOT NULL,
            score INTEGER NOT NULL, win INTEGER NOT NULL DEFAULT 0, lose INTEGER NOT NULL DEFAULT 0, reached INTEGER NOT NULL,
            paid INTEGER NOT NULL DEFAULT 0,    -- the place for which a reward was sent
            PRIMARY KEY (week, list, player, fleet)
        ) WITHOUT ROWID;
        INSERT INTO weekRanks (week, list, player, fleet, score, win, lose, reached)
            SELECT coalesce((SELECT CAST(value AS INTEGER) FROM facts WHERE name = 'weekEnd'), 0), list, player, fleet, score, win, lose, reached
            FROM ranks;
        DROP TABLE ranks;
        ALTER TABLE weekRanks RENAME TO ranks;
        CREATE INDEX ranks_score ON ranks (week, list, score DESC, reached);
        CREATE INDEX ranks_player ON ranks (player);
        """,
        """
        -- What players' fleets had in weeks that the clock does not show now.
        CREATE TABLE fleetWeeks (
            week INTEGER NOT NULL, player TEXT NOT NULL REFERENCES players ON DELETE CASCADE, data TEXT NOT NULL,
            PRIMARY KEY (week, player)
        ) WITHOUT ROWID;
        CREATE INDEX fleetWeeks_player ON fleetWeeks (player);
        """,
        """
        -- Past weeks are kept no more.
        DROP TABLE fleetWeeks;
        CREATE TABLE presentRanks (
            list TEXT NOT NULL, player TEXT NOT NULL REFERENCES players ON DELETE CASCADE, fleet INTEGER NOT NULL,
            score INTEGER NOT NULL, win INTEGER NOT NULL DEFAULT 0, lose INTEGER NOT NULL DEFAULT 0, reached INTEGER NOT NULL,
            PRIMARY KEY (list, player, fleet)
        ) WITHOUT ROWID;
        INSERT INTO presentRanks SELECT list, player, fleet, score, win, lose, reached FROM ranks
            WHERE week = (SELECT CAST(value AS INTEGER) FROM facts WHERE name = 'weekEnd');
        DROP TABLE ranks;
        ALTER TABLE presentRanks RENAME TO ranks;
        CREATE INDEX ranks_score ON ranks (list, score DESC, reached);
        CREATE INDEX ranks_player ON ranks (player);
        """,
    ];

    public static void BringUpToDate(Store store)
    {
        var version = store.Value<int>($"PRAGMA user_version");
        if (version > steps.Length) throw new FromNewerGame(version, steps.Length);
        for (; version < steps.Length; version++)
        {
            store.Script($"BEGIN; {steps[version]}; PRAGMA user_version = {version + 1}; COMMIT;");
        }
    }
}

public sealed class FromNewerGame(int version, int known) : Exception($"The players' file is of version {version}, this program knows {known}.");
