/*
 * Checks that accounts keep their owners, passwords, notes and matches, mostly by logging test
 * clients in to a running GameServer and looking at the answers. Where the state must outlive a
 * server, one is started after another on the same _folder, so that the next has to read the
 * accounts.db which the former left. Between the two, ChangeFile alters that file by SQL and
 * Damage by raw bytes. Calls on server.Accounts and most on server.Schedule go through server.Do,
 * while everything that a player could do goes through a TestClient. Match makes the records that
 * are handed to MatchEnded.
 */
using System.Text;
using Microsoft.Data.Sqlite;
using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Server.Tests;

public sealed class AccountTests : IDisposable
{
    // The first byte of a page in the accounts' file.
    private const byte TablePage = 0x0D, IndexPage = 0x0A;

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no two cases share this
    /// folder or the accounts.db in it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("orveline-accounts-").FullName;

    /// <summary>
    /// Runs when the test method has ended, and thus after its servers and clients were disposed.
    /// It has to be recursive, because one test puts a directory in here.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task ANameBelongsToWhoHadItFirst()
    {
        // Two clients ask for one new name with different passwords, and either may come first.
        // The sorted codes therefore tell only that one got in and the other was refused.
        using var server = GameServer.Start();
        await using var anna = await TestClient.Connect(server);
        await using var stranger = await TestClient.Connect(server);

        // Both new, and at once.
        var answers = await Task.WhenAll(anna.LogIn("anna", "mine"), stranger.LogIn("anna", "guessed"));

        Assert.Equal([0, ErrorCodes.WrongPassword], answers.Select(answer => answer.ErrorCode).Order());
        // A name of white space alone counts as none, and 33 letters are already too many.
        Assert.Equal(ErrorCodes.NoName, (await stranger.LogIn(" ")).ErrorCode);
        Assert.Equal(ErrorCodes.LongName, (await stranger.LogIn(new string('a', 33))).ErrorCode);
    }

    /// <summary>
    /// The four differ from "anna" by case, by white space around it, by a zero-width space inside
    /// and by a variation selector at the end.
    /// </summary>
    [Theory]
    [InlineData("ANNA")]
    [InlineData(" anna\t")]
    [InlineData("an\u200Bna")]
    [InlineData("anna\uFE0F")]
    public async Task ANameThatLooksTheSameIsTheSamePlayers(string name)
    {
        using var server = GameServer.Start();
        await using var anna = await TestClient.Connect(server);
        await anna.LogIn("anna", "mine");

        await using var other = await TestClient.Connect(server);
        // WrongPassword proves that the name led to the account that exists. LogInOnce shows the
        // first answer, so a name taken for a new one would give NewName instead.
        Assert.Equal(ErrorCodes.WrongPassword, (await other.LogInOnce(name, "guessed")).ErrorCode);
        Assert.Equal(0, (await other.LogInOnce(name, "mine")).ErrorCode);
        // The player is shown the name as it was registered, not as it was typed this time.
        Assert.Equal("anna", (await other.Next<UserInfo>(MessageType.SC_INIT_USER_INFO)).UserName);
    }

    /// <summary>They were made when names only had to differ somehow.</summary>
    [Fact]
    public async Task WhoHasANameFromEarlierKeepsIt()
    {
        // By today's rules the first three are one name, so they can only come into the file by
        // SQL. The last holds a line break, to see what the log makes of it.
        string[] names = ["anna", "ANNA", "anna ", "bert\nanna is in"];
        using (var before = GameServer.Start(folder: _folder))
        {
            await using var client = await TestClient.Connect(before);
            for (var i = 0; i < names.Length; i++)
            {
                // Registered under a plain name first, so that the server itself makes the stored
                // password; only the name is exchanged afterwards.
                await client.LogIn($"player {i}", $"password {i}");
                ChangeFile("UPDATE players SET name = $1 WHERE name = $2", names[i], $"player {i}");
            }
        }

        var log = new List<string>();
        using var server = GameServer.Start(folder: _folder, log: log.Add);
        // Goes backwards, so "ANNA" and "anna " log in before "anna" does, and each must reach the
        // account with exactly its spelling and password. The log below has the same order; "anna
        // " keeps its space, hence the two spaces before "is in".
        for (var i = names.Length - 1; i >= 0; i--)
        {
            await using var client = await TestClient.Connect(server);
            Assert.Equal(0, (await client.LogInOnce(names[i], $"password {i}")).ErrorCode);
            Assert.Equal(names[i], (await client.Next<UserInfo>(MessageType.SC_INIT_USER_INFO)).UserName);
        }

        // One line for each, whatever the name holds.
        Assert.Equal(["bert anna is in is in", "anna  is in", "ANNA is in", "anna is in"], log);
    }

    [Fact]
    public async Task WhoGuessesPasswordsWaitsAndNobodyElseDoes()
    {
        using var server = GameServer.Start();
        // From here the schedule moves only by Advance, so the pause after the fourth guess can't
        // run out by itself while the others log in.
        server.Schedule.Speed = 0;
        await using var anna = await TestClient.Connect(server);
        await anna.LogIn("anna", "mine");
        // Three are soon mistyped; and the next is known to be wrong only when it was tried.
        for (var i = 0; i < 4; i++) await Guess();

        // Neither a new connection nor others who are right make the pause shorter.
        var guess = Guess();
        // Four right log-ins from another address are answered while the guess still waits. Were
        // they to clear the count of wrong ones, or to share the pause, the test would fail or
        // hang here.
        for (var i = 0; i < 4; i++)
        {
            await using var home = await TestClient.Connect(server, from: "127.0.0.2");
            Assert.Equal(0, (await home.LogInOnce("anna", "mine")).ErrorCode);
        }

        Assert.False(guess.IsCompleted);
        // One step of 1 is enough to end the pause; without it the next line would wait forever.
        server.Do(() => server.Schedule.Advance(1));
        await guess;

        // Long ago.
        server.Do(() => server.Schedule.Advance(3600));
        // The schedule stands still again, so these four can end only if the earlier wrong guesses
        // no longer count.
        for (var i = 0; i < 4; i++) await Guess();

        async Task Guess()
        {
            // Each guess has a connection of its own, which shows that the count doesn't begin
            // anew with a connection.
            await using var guesser = await TestClient.Connect(server);
            Assert.Equal(ErrorCodes.WrongPassword, (await guesser.LogInOnce("anna", "guessed")).ErrorCode);
        }
    }

    [Fact]
    public async Task ManyWhoGuessFromOneMachineKeepNobodyElseOut()
    {
        using var server = GameServer.Start();
        // Anna has another address than the guessers, who all come from the default one.
        await using var anna = await TestClient.Connect(server, from: "127.0.0.2");
        await anna.LogIn("anna", "mine");
        var guessers = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => TestClient.Connect(server)));
        // ToList sends all twenty at once and only once. A lazy query would send them again each
        // time it is gone through.
        var guesses = guessers.Select(guesser => guesser.LogInOnce("anna", "guessed")).ToList();
        await Task.WhenAny(guesses);

        // One guess has been answered by now, so the server is busy with the others when anna
        // asks.
        Assert.Equal(0, (await anna.LogInOnce("anna", "mine")).ErrorCode);
        // WhenAny guarantees at least one. At most 10 of the 20 may be done, which shows that anna
        // was not put behind the whole queue.
        Assert.InRange(guesses.Count(guess => guess.IsCompleted), 1, 10);
        foreach (var guesser in guessers) await guesser.DisposeAsync();
    }

    [Fact]
    public async Task ANewNameIsAskedAboutOnceUnlessNobodyHasPlayedYet()
    {
        using var server = GameServer.Start();
        await using var home = await TestClient.Connect(server);
        // Nobody has an account yet, so there is no other name that she could have mistyped, and
        // the first attempt is enough.
        Assert.Equal(0, (await home.LogInOnce("anna")).ErrorCode);

        await using var office = await TestClient.Connect(server);
        // Each of these is a new name that was not asked about before, so a second slip doesn't
        // pass as the answer to the first question.
        Assert.Equal(ErrorCodes.NewName, (await office.LogInOnce("ana")).ErrorCode);
        Assert.Equal(ErrorCodes.NewName, (await office.LogInOnce("anne")).ErrorCode);
        // A known name needs no question, even after two others were asked about.
        Assert.Equal(0, (await office.LogInOnce("anna")).ErrorCode);

        await using var other = await TestClient.Connect(server);
        // The question about "anne" went to another connection, so it is put again here. Only the
        // repetition on the same connection makes the account.
        Assert.Equal(ErrorCodes.NewName, (await other.LogInOnce("anne")).ErrorCode);
        Assert.Equal(0, (await other.LogInOnce("anne")).ErrorCode);
    }

    [Fact]
    public async Task NothingIsLostWhenTheServerIsKilled()
    {
        // It is never closed before the next one reads what it left.
        using var killed = GameServer.Start(folder: _folder);
        // Only the client is closed at the end of this block. The server stays open until the test
        // ends, so the next one can't rely on anything that is written on closing.
        await using (var before = await TestClient.Connect(killed))
        {
            await before.LogIn("anna", "old");
            Assert.Equal(0, (await before.Ask<Result>(MessageType.CS_STORAGE_SET_MESSAGE, new SaveCustomInfoReq { Key = "guide", Value = "3" })).ErrorCode);
            Assert.Equal(0, (await before.Ask<Result>(MessageType.CS_USER_INFO_CHANGE, new ChangeUserInfo { TypeId = 1, Value = "10021" })).ErrorCode);
            Assert.Equal(0, (await before.Ask<Result>(MessageType.CS_EDIT_LOGIN_PASSWORD, new LoginEditPassWordRequest { Account = "anna", Password = "new" })).ErrorCode);
            // A new account begins at 0, so this change of 24 is also the total that is expected
            // after the restart.
            killed.Do(() => killed.Accounts.MatchEnded(killed.Accounts.Find("anna")!, Match(place: 2, change: 24)));
        }

        using var server = GameServer.Start(folder: _folder);
        await using var after = await TestClient.Connect(server);
        Assert.Equal(ErrorCodes.WrongPassword, (await after.LogIn("anna", "old")).ErrorCode);
        Assert.Equal(0, (await after.LogIn("anna", "new")).ErrorCode);

        var info = await after.Next<UserInfo>(MessageType.SC_INIT_USER_INFO);
        // The icon was set by the change with TypeId 1, and the 24 come from the match alone.
        Assert.Equal(("10021", 24), (info.HeadIcon, info.DuanExp));
        Assert.Equal("3", (await after.Ask<GetCustomInfoRes>(MessageType.CS_STORAGE_GET_MESSAGE, new GetCustomInfoReq { Key = "guide" })).Value);
        var match = Assert.Single(await MatchesOf(after, info.Uid));
        Assert.Equal((2u, 24, 10008u), (match.Rank, match.GainDanExp, match.RoleList[0].RoleId));
    }

    [Fact]
    public async Task ABrokenFileIsPutAsideAndTheGameGoesOn()
    {
        var file = Path.Combine(_folder, "accounts.db");
        // These are 24,000 bytes of plain text, without the header by which SQLite knows its
        // files.
        await File.WriteAllTextAsync(file, string.Concat(Enumerable.Repeat("this was something else ", 1000)));

        using var server = GameServer.Start(folder: _folder);
        await using var anna = await TestClient.Connect(server);

        Assert.Equal(0, (await anna.LogIn("anna")).ErrorCode);
        // The content is moved and not deleted, so somebody can still look into it.
        Assert.StartsWith("this was", await File.ReadAllTextAsync(file + ".broken1"));
    }

    [Fact]
    public async Task ADamagedPageCostsOnlyWhatStoodThereAndThePlayerKnows()
    {
        using (var before = GameServer.Start(folder: _folder))
        {
            await using var client = await TestClient.Connect(before);
            await client.LogIn("anna");
            // Adds 999 players, each with one note and one match, so that the tables fill many
            // pages and one lost page costs only some of the rows. All get anna's password, as
            // hers is the only account so far. The temporary table goes with the connection.
            ChangeFile("""
                CREATE TEMP TABLE numbers AS WITH RECURSIVE counted (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM counted WHERE n < 999) SELECT n FROM counted;
                INSERT INTO players (id, name, password, registered) SELECT 200000 + n, 'player ' || n, (SELECT password FROM players), 0 FROM numbers;
                INSERT INTO notes SELECT 200000 + n, 'guide', 'note ' || n FROM numbers;
                INSERT INTO matches (player, record) SELECT 200000 + n, CAST('' AS BLOB) FROM numbers;
                """);
        }

        // The first round hits the pages of player 300 and note 450, the second those of player
        // 600 and note 750. The second thus damages a file that was already mended once.
        for (var damage = 1; damage <= 2; damage++)
        {
            Damage(TablePage, $"player {300 * damage}", page => page.Span.Clear());
            Damage(TablePage, $"note {150 + 300 * damage}", page => page.Span.Clear());

            using var server = GameServer.Start(folder: _folder);
            await using var anna = await TestClient.Connect(server);
            Assert.Equal(0, (await anna.LogInOnce("anna")).ErrorCode);
            Assert.Equal("accounts_damaged", (await anna.Next<ChatNotice>(MessageType.SC_CHAT_NOTICE)).Argus[0].LanguageId);
            server.Do(() =>
            {
                // Find gives null for a player who was lost, and OfType drops those.
                var players = Enumerable.Range(1, 999).Select(number => server.Accounts.Find($"player {number}")).OfType<Player>().ToList();
                // After the first round 939 to 998 players may be left, after the second 879 to
                // 998. The upper bound makes sure that the damage really hit something.
                Assert.InRange(players.Count, 999 - 60 * damage, 998);
                // Notes are short, so more of them share a page and up to 250 may go with each.
                Assert.InRange(players.Count(player => server.Accounts.Note(player, "guide") != ""), players.Count - 250 * damage, players.Count - 1);
                // No page of the matches was touched, so whoever is left must still have exactly
                // one.
                Assert.All(players, player => Assert.Single(server.Accounts.MatchesOf(player, before: 0)));
            });
            // Each mending leaves one more copy of the damaged file, and none replaces an earlier
            // one.
            Assert.Equal(damage, Directory.GetFiles(_folder, "*.broken*").Length);
        }

        // After two mendings the file has to count as whole; a warning would end in Assert.Fail.
        using var whole = GameServer.Start(folder: _folder, warn: Assert.Fail);
    }

    [Fact]
    public async Task TheFirstAccountsDoNotTakeTheOthersWithThem()
    {
        using (var before = GameServer.Start(folder: _folder))
        {
            await using var client = await TestClient.Connect(before);
            await client.LogIn("anna");
            ChangeFile("""
                WITH RECURSIVE counted (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM counted WHERE n < 99)
                INSERT INTO players (name, password, registered) SELECT 'player ' || n, (SELECT password FROM players), 0 FROM counted
                """);
        }

        // Clears the page with the first rows, so that reading has to go on behind it. Players 50
        // to 99 are looked for below, since they can't have stood on that page.
        Damage(TablePage, "anna", page => page.Span.Clear());

        using var server = GameServer.Start(folder: _folder);
        // Fewer than 50 fit on a page.
        server.Do(() => Assert.All(Enumerable.Range(50, 50), number => Assert.NotNull(server.Accounts.Find($"player {number}"))));
    }

    /// <summary>The file around it is whole.</summary>
    [Fact]
    public async Task ADamagedMatchIsLeftOutAndTheNextOneBegins()
    {
        using var server = GameServer.Start(folder: _folder);
        var (client, info) = await TestClient.Enter(server, "anna");
        await using var anna = client;
        server.Do(() => server.Accounts.MatchEnded(server.Accounts.Find("anna")!, Match(place: 2, change: 24)));
        // For SQLite this is a sound row, so a check of the file finds nothing. Only whoever reads
        // the nine bytes as a match notices.
        ChangeFile("INSERT INTO matches (player, record) SELECT id, zeroblob(9) FROM players");

        // Her next match must begin although one of her records can't be read.
        await anna.Ask<MatchRequestRes>(MessageType.CS_MATCH_REQUEST, new MatchRequest { ModeID = 1 });
        await anna.Next<BattleBasicInfoNotify>(MessageType.SC_BATTLE_BASIC_INFO);
        // Two rows are stored, and only the one from MatchEnded is shown.
        Assert.Single(await MatchesOf(anna, info.Uid));
    }

    /// <summary>
    /// In turn: a part is missing, the last part is no Base64, the first number is zero, and both
    /// parts after the number are empty.
    /// </summary>
    [Theory]
    [InlineData("600000 ?")]
    [InlineData("600000 c2FsdA== ?")]
    [InlineData("000000 c2FsdA== aGFzaA==")]
    [InlineData("1  ")] // an empty hash must not fit every text
    public async Task ADamagedPasswordIsAnsweredAndLetsNobodyIn(string stored)
    {
        using var server = GameServer.Start(folder: _folder);
        await using var anna = await TestClient.Connect(server);
        await anna.LogIn("anna");
        ChangeFile("UPDATE players SET password = $1", stored);

        // This is the password with which she registered. She is refused all the same, but gets an
        // answer instead of waiting for one.
        Assert.Equal(ErrorCodes.WrongPassword, (await anna.LogInOnce("anna")).ErrorCode);
    }

    [Fact]
    public async Task AServerGoesOnSavingWhenAnotherHasMendedItsFile()
    {
        using (var first = GameServer.Start(folder: _folder))
        {
            // With the constraints ignored, a 0 gets into a column that demands more than 0. An
            // integrity check reports that, though every page can be read.
            ChangeFile("PRAGMA ignore_check_constraints = ON; CREATE TABLE damage (n CHECK (n > 0)); INSERT INTO damage VALUES (0)");
            // Starting is enough to mend the file, here while the first server still has it in
            // use.
            GameServer.Start(folder: _folder).Dispose();
            Assert.Single(Directory.GetFiles(_folder, "*.broken*"));
            // This log-in must be saved to the mended file and not to the one that was put aside,
            // or the later server wouldn't find anna.
            await using var anna = await TestClient.Connect(first);
            await anna.LogIn("anna");
        }

        using var later = GameServer.Start(folder: _folder, warn: Assert.Fail);
        later.Do(() => Assert.NotNull(later.Accounts.Find("anna")));
    }

    /// <summary>Her account is whole, but the list of names has another one in its place.</summary>
    [Fact]
    public async Task WhoIsNotFoundByNameAnyMoreIsFoundAgain()
    {
        using (var before = GameServer.Start(folder: _folder))
        {
            await using var client = await TestClient.Connect(before);
            await client.LogIn("anna");
        }

        // Turns the first letter in the index from a to b, so it reads "bnna" while the table
        // still says "anna". A search by name goes through the index and would miss her.
        Damage(IndexPage, "anna", page => page.Span[page.Span.IndexOf("anna"u8)]++);

        using var server = GameServer.Start(folder: _folder);
        await using var anna = await TestClient.Connect(server);
        Assert.Equal(0, (await anna.LogInOnce("anna")).ErrorCode);
    }

    [Fact]
    public async Task WhatCannotBeSavedIsSaid()
    {
        var warnings = new List<string>();
        using var server = GameServer.Start(folder: _folder, warn: warnings.Add);
        var (client, _) = await TestClient.Enter(server, "anna");
        await using var anna = client;
        // Lets each insert into matches fail while everything else in the file goes on working.
        ChangeFile("CREATE TRIGGER full BEFORE INSERT ON matches BEGIN SELECT RAISE(FAIL, 'disk full'); END");

        // Twice, because the player must hear of each match that was not saved, while the log gets
        // a single warning for both.
        for (var i = 0; i < 2; i++)
        {
            server.Do(() => server.Accounts.MatchEnded(server.Accounts.Find("anna")!, Match(place: 2, change: 24)));
            Assert.Equal("unsaved_match", (await anna.Next<ChatNotice>(MessageType.SC_CHAT_NOTICE)).Argus[0].LanguageId);
        }

        Assert.Contains("disk full", Assert.Single(warnings));

        // Nor is anybody left waiting for what can't be read.
        ChangeFile("DROP TABLE notes");
        // The table is gone, so the read itself fails; the client still has to get an answer with
        // a code.
        var note = await anna.Ask<GetCustomInfoRes>(MessageType.CS_STORAGE_GET_MESSAGE, new GetCustomInfoReq { Key = "guide" });
        Assert.Equal(ErrorCodes.NotSaved, note.ErrorCode);
    }

    [Fact]
    public async Task AFileThatCannotBeWrittenIsStillReadAndThePlayerKnows()
    {
        using (var before = GameServer.Start(folder: _folder))
        {
            await using var client = await TestClient.Connect(before);
            await client.LogIn("anna", "mine");
            before.Do(() => before.Accounts.MatchEnded(before.Accounts.Find("anna")!, Match(place: 2, change: 24)));
        }

        // In the way of the log that has to lie beside the file.
        Directory.CreateDirectory(Path.Combine(_folder, "accounts.db-wal"));
        var warnings = new List<string>();
        using var server = GameServer.Start(folder: _folder, warn: warnings.Add);
        await using var anna = await TestClient.Connect(server);

        // Logging in and the 24 from the match need only reading, which must work though the log
        // can't be made.
        Assert.Equal(0, (await anna.LogInOnce("anna", "mine")).ErrorCode);
        Assert.Equal(24, (await anna.Next<UserInfo>(MessageType.SC_INIT_USER_INFO)).DuanExp);
        Assert.Equal("unsaved_all", (await anna.Next<ChatNotice>(MessageType.SC_CHAT_NOTICE)).Argus[0].LanguageId);
        Assert.Single(warnings);
    }

    [Fact]
    public async Task OnlyTheOwnPasswordAndRecordCanBeReached()
    {
        using var server = GameServer.Start();
        var (anna, info) = await TestClient.Enter(server, "anna");
        var (bert, _) = await TestClient.Enter(server, "bert");
        await using var first = anna;
        await using var second = bert;
        server.Do(() => server.Accounts.MatchEnded(server.Accounts.Find("anna")!, Match(place: 1, change: 40)));

        var stolen = new LoginEditPassWordRequest { Account = "anna", Password = "bert's" };
        // Bert is logged in, but the request names anna's account, and that decides.
        Assert.Equal(ErrorCodes.NotAllowed, (await bert.Ask<Result>(MessageType.CS_EDIT_LOGIN_PASSWORD, stolen)).ErrorCode);
        // The record of somebody else comes back empty rather than as an error, while anna sees
        // her one match.
        Assert.Empty(await MatchesOf(bert, info.Uid));
        Assert.Single(await MatchesOf(anna, info.Uid));
    }

    /// <summary>Others are answered meanwhile.</summary>
    [Fact]
    public async Task ALongNameIsRefusedAtOnce()
    {
        using var server = GameServer.Start();
        var (client, _) = await TestClient.Enter(server, "anna");
        await using var anna = client;
        // Accents, of which each has to find its place among the others.
        var name = string.Concat(Enumerable.Repeat("\u0301\u0316", 200_000));

        // The name has 400,000 marks, or 800,000 bytes in UTF-8, and so still fits into a packet.
        // The two kinds stand in the wrong order for normalizing, which would have to sort them
        // all as one run; the refusal has to come without that.
        var request = new LoginEditPassWordRequest { Account = name, Password = "new" };
        Assert.Equal(ErrorCodes.NotAllowed, (await anna.Ask<Result>(MessageType.CS_EDIT_LOGIN_PASSWORD, request)).ErrorCode);
    }

    [Fact]
    public async Task NotesHaveLimits()
    {
        using var server = GameServer.Start();
        var (client, _) = await TestClient.Enter(server, "anna");
        await using var anna = client;
        // Fills every place, so that the next key is one too many.
        for (var i = 0; i < Accounts.MostNotes; i++) Assert.Equal(0, await Save($"note {i}", "text"));

        Assert.Equal(ErrorCodes.TooManyNotes, await Save("one more", "text"));
        // A key that exists can be written again even when all places are taken.
        Assert.Equal(0, await Save("note 3", "another text"));
        // Refused already at exactly LongestNote letters, with the same code as too many notes.
        Assert.Equal(ErrorCodes.TooManyNotes, await Save("note 3", new string('x', Accounts.LongestNote)));
        // An empty one makes room.
        Assert.Equal(0, await Save("note 3", ""));
        Assert.Equal(0, await Save("one more", "text"));

        async Task<int> Save(string key, string value) =>
            (await anna.Ask<Result>(MessageType.CS_STORAGE_SET_MESSAGE, new SaveCustomInfoReq { Key = key, Value = value })).ErrorCode;
    }

    [Fact]
    public async Task TheRankingNamesThoseWhoHavePlayed()
    {
        using var server = GameServer.Start();
        // The changes add up to 22 for anna and 40 for cleo. Bert has 6 and loses 18, which stops
        // at 0. Dora has an account but no match, and must not appear.
        foreach (var (name, changes) in new (string, int[])[] { ("anna", [40, -18]), ("bert", [6, -18]), ("cleo", [40]), ("dora", []) })
        {
            await using var player = await TestClient.Connect(server);
            await player.LogIn(name);
            server.Do(() =>
            {
                foreach (var change in changes) server.Accounts.MatchEnded(server.Accounts.Find(name)!, Match(place: 1, change));
            });
        }

        // Given by name instead of by account, and ranked among the others with 14.
        server.Do(() => server.Accounts.MatchEnded("Tobias", "10013", experienceChange: 14));

        var (client, info) = await TestClient.Enter(server, "bert");
        await using var bert = client;
        // Asks for places 2 to 10. Cleo is first with 40 and thus left out, and only three others
        // follow.
        var ranking = await bert.Ask<RankData>(MessageType.CS_RANK_GET_DATA, new GetDuanWeiRank { StartPos = 2, EndPos = 10 });

        // Nobody falls below 0, and the record says what was really lost.
        Assert.Equal([(2, "anna", 22), (3, "Tobias", 14), (4, "bert", 0)], ranking.Users.Select(user => (user.Rank, user.Name, user.Score)));
        Assert.Equal(4, ranking.SelfRank);
        // The latest match comes first: of the 18 only the 6 that bert had were lost.
        Assert.Equal([-6, 6], (await MatchesOf(bert, info.Uid)).Select(match => match.GainDanExp));
    }

    /// <summary>Does something to the page on which this stands.</summary>
    private void Damage(byte kind, string text, Action<Memory<byte>> damage)
    {
        // Has to be the page size of the accounts' file, or the kind would be read from the middle
        // of a page.
        const int pageLength = 4096;
        var file = Path.Combine(_folder, "accounts.db");
        var content = File.ReadAllBytes(file);
        // The slices share the array, so what is done to a page is done to the content that is
        // written back. Single throws unless exactly one page of this kind holds the text, so the
        // text must not stand on two. The first page of the file begins with SQLite's header and
        // never fits.
        var page = Enumerable.Range(0, content.Length / pageLength).Select(number => content.AsMemory(number * pageLength, pageLength))
            .Single(page => page.Span[0] == kind && page.Span.IndexOf(Encoding.UTF8.GetBytes(text)) >= 0);
        damage(page);
        File.WriteAllBytes(file, content);
    }

    /// <summary>Behind the server's back.</summary>
    private void ChangeFile(string sql, params string[] values)
    {
        // Without pooling, the end of this method really closes the file, so that it doesn't stay
        // open when a page is damaged or the folder deleted.
        using var file = new SqliteConnection($"Data Source={Path.Combine(_folder, "accounts.db")};Pooling=False");
        file.Open();
        using var command = file.CreateCommand();
        command.CommandText = sql;
        // The first value is $1, as parameters count from one. All statements in the text run in
        // one call.
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        command.ExecuteNonQuery();
    }

    private static async Task<IList<UserBattleHistoryMsg>> MatchesOf(TestClient client, string uid) =>
        (await client.Ask<GetUserBattleHistoryRsp>(MessageType.CS_GET_USER_BATTLE_HISTORY, new GetUserBattleHistoryReq { UserID = uid })).ListData;

    /// <summary>
    /// Only place and change matter to most tests; the hero 10008 is what the test with the killed
    /// server looks for after the restart.
    /// </summary>
    private static MatchRecord Match(int place, int change) =>
        new(DateTimeOffset.UtcNow, TimeSpan.FromMinutes(20), Table: 2, Rounds: 20, place, change, [new RecordedHero(10008, 2, 4)], [new RecordedFetter(12, 1, 2)]);
}
