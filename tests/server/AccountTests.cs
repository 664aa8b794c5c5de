using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Server.Tests;

public sealed class AccountTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("orveline-accounts-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task ANameBelongsToWhoHadItFirst()
    {
        using var server = GameServer.Start();
        await using var anna = await TestClient.Connect(server);
        await using var stranger = await TestClient.Connect(server);

        // Both new, and at once.
        var answers = await Task.WhenAll(anna.LogIn("anna", "mine"), stranger.LogIn("anna", "guessed"));

        Assert.Equal([0, ErrorCodes.WrongPassword], answers.Select(answer => answer.ErrorCode).Order());
        Assert.Equal(ErrorCodes.NoName, (await stranger.LogIn(" ")).ErrorCode);
        Assert.Equal(ErrorCodes.LongName, (await stranger.LogIn(new string('a', 33))).ErrorCode);
    }

    [Fact]
    public async Task ANewNameIsAskedAboutOnceUnlessNobodyHasPlayedYet()
    {
        using var server = GameServer.Start();
        await using var home = await TestClient.Connect(server);
        Assert.Equal(0, (await home.LogInOnce("anna")).ErrorCode);

        await using var office = await TestClient.Connect(server);
        Assert.Equal(ErrorCodes.NewName, (await office.LogInOnce("ana")).ErrorCode);
        Assert.Equal(ErrorCodes.NewName, (await office.LogInOnce("anne")).ErrorCode);
        Assert.Equal(0, (await office.LogInOnce("anna")).ErrorCode);

        await using var other = await TestClient.Connect(server);
        Assert.Equal(ErrorCodes.NewName, (await other.LogInOnce("anne")).ErrorCode);
        Assert.Equal(0, (await other.LogInOnce("anne")).ErrorCode);
    }

    [Fact]
    public async Task NothingIsLostWhenTheServerIsKilled()
    {
        // It is never closed before the next one reads what it left.
        using var killed = GameServer.Start(folder: _folder);
        await using (var before = await TestClient.Connect(killed))
        {
            await before.LogIn("anna", "old");
            Assert.Equal(0, (await before.Ask<Result>(MessageType.CS_STORAGE_SET_MESSAGE, new SaveCustomInfoReq { Key = "guide", Value = "3" })).ErrorCode);
            Assert.Equal(0, (await before.Ask<Result>(MessageType.CS_USER_INFO_CHANGE, new ChangeUserInfo { TypeId = 1, Value = "10021" })).ErrorCode);
            Assert.Equal(0, (await before.Ask<Result>(MessageType.CS_EDIT_LOGIN_PASSWORD, new LoginEditPassWordRequest { Account = "anna", Password = "new" })).ErrorCode);
            killed.Do(() => killed.Accounts.MatchEnded(killed.Accounts.Find("anna")!, Match(place: 2, change: 24)));
        }

        using var server = GameServer.Start(folder: _folder);
        await using var after = await TestClient.Connect(server);
        Assert.Equal(ErrorCodes.WrongPassword, (await after.LogIn("anna", "old")).ErrorCode);
        Assert.Equal(0, (await after.LogIn("anna", "new")).ErrorCode);

        var info = await after.Next<UserInfo>(MessageType.SC_INIT_USER_INFO);
        Assert.Equal(("10021", 24), (info.HeadIcon, info.DuanExp));
        Assert.Equal("3", (await after.Ask<GetCustomInfoRes>(MessageType.CS_STORAGE_GET_MESSAGE, new GetCustomInfoReq { Key = "guide" })).Value);
        var match = Assert.Single(await MatchesOf(after, info.Uid));
        Assert.Equal((2u, 24, 10008u), (match.Rank, match.GainDanExp, match.RoleList[0].RoleId));
    }

    [Fact]
    public async Task ABrokenFileIsPutAsideAndTheGameGoesOn()
    {
        var file = Path.Combine(_folder, "accounts.db");
        await File.WriteAllTextAsync(file, string.Concat(Enumerable.Repeat("this was something else ", 1000)));

        using var server = GameServer.Start(folder: _folder);
        await using var anna = await TestClient.Connect(server);

        Assert.Equal(0, (await anna.LogIn("anna")).ErrorCode);
        Assert.StartsWith("this was", await File.ReadAllTextAsync(file + ".broken"));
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
        Assert.Equal(ErrorCodes.NotAllowed, (await bert.Ask<Result>(MessageType.CS_EDIT_LOGIN_PASSWORD, stolen)).ErrorCode);
        Assert.Empty(await MatchesOf(bert, info.Uid));
        Assert.Single(await MatchesOf(anna, info.Uid));
    }

    [Fact]
    public async Task NotesHaveLimits()
    {
        using var server = GameServer.Start();
        var (client, _) = await TestClient.Enter(server, "anna");
        await using var anna = client;
        for (var i = 0; i < Accounts.MostNotes; i++) Assert.Equal(0, await Save($"note {i}", "text"));

        Assert.Equal(ErrorCodes.TooManyNotes, await Save("one more", "text"));
        Assert.Equal(0, await Save("note 3", "another text"));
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
        foreach (var (name, changes) in new (string, int[])[] { ("anna", [40, -18]), ("bert", [6, -18]), ("cleo", [40]), ("dora", []) })
        {
            await using var player = await TestClient.Connect(server);
            await player.LogIn(name);
            server.Do(() =>
            {
                foreach (var change in changes) server.Accounts.MatchEnded(server.Accounts.Find(name)!, Match(place: 1, change));
            });
        }

        server.Do(() => server.Accounts.MatchEnded("Tobias", "10013", experienceChange: 14));

        var (client, info) = await TestClient.Enter(server, "bert");
        await using var bert = client;
        var ranking = await bert.Ask<RankData>(MessageType.CS_RANK_GET_DATA, new GetDuanWeiRank { StartPos = 2, EndPos = 10 });

        // Nobody falls below 0, and the record says what was really lost.
        Assert.Equal([(2, "anna", 22), (3, "Tobias", 14), (4, "bert", 0)], ranking.Users.Select(user => (user.Rank, user.Name, user.Score)));
        Assert.Equal(4, ranking.SelfRank);
        Assert.Equal([-6, 6], (await MatchesOf(bert, info.Uid)).Select(match => match.GainDanExp));
    }

    private static async Task<IList<UserBattleHistoryMsg>> MatchesOf(TestClient client, string uid) =>
        (await client.Ask<GetUserBattleHistoryRsp>(MessageType.CS_GET_USER_BATTLE_HISTORY, new GetUserBattleHistoryReq { UserID = uid })).ListData;

    private static MatchRecord Match(int place, int change) =>
        new(DateTimeOffset.UtcNow, TimeSpan.FromMinutes(20), Table: 2, Rounds: 20, place, change, [new RecordedHero(10008, 2, 4)], [new RecordedFetter(12, 1, 2)]);
}
