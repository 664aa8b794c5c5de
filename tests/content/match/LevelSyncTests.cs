/*
 * Sends altered rows of RoleLevelDataConf to HttpListen.handleFightMessage while a match runs, and
 * checks that a hero bought before reads the new attack for its current level.
 */
using System.Text.Json.Nodes;
using Orveline.Client;
using Orveline.Client.DevTools;

namespace Orveline.Content.Tests.Match;

/// <summary>The numbers of a hero's level are changed from outside, in the middle of a match.</summary>
public sealed class LevelSyncTests
{
    [Fact]
    public void AHeroOnTheBoardHasItsNewNumbersAtOnce()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
        match.Run("Store.buy(1)");
        match.PlayUntil(() => match.MyBoard.getWaitRoleDatas().Count > 0);
        var hero = match.MyBoard.getWaitRoleDatas()[0];

        Send(hero.configId, level: 1, attack: 1234);
        Send(hero.configId, level: 3, attack: 99);

        Assert.Equal(1234, hero.curLevelData!.atk);
        // The second row, sent with 99, must not reach the level 3 numbers this hero holds.
        Assert.NotEqual(99, hero.getRoleDataByLevel(3)!.atk);

        void Send(int id, int level, int attack)
        {
            // A complete row is read from the scripts, so only the sheet name and the attack
            // differ.
            var row = JsonNode.Parse(match.Ask<string>($"require('cjson').encode(GetConfData('RoleLevelDataConf')[{id}][{level}])"))!.AsObject();
            (row["sheet"], row["atk"]) = ("RoleLevelDataConf", attack);
            HttpListen.handleFightMessage(row);
        }
    }
}
