/*
 * Plays thousands of fights between teams drawn by chance and checks that each hero's share of
 * wins lies near one half. The test draws both teams from the same qualities, Fight places them
 * and returns the winning camp, and the results are added up by hero. One Random per fight, made
 * from its number, decides teams and places, so a failure can be repeated; a changed order of
 * draws changes the fights.
 */
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Client.Robot;
using Orveline.Content.Tests.Build;

namespace Orveline.Content.Tests.Heroes;

public class HeroBalanceTests
{
    private const int Fights = 4000;
    private const int TeamSize = 6;
    private const float LongestSeconds = 300;

    /// <summary>
    /// Chance puts the teams together: as many heroes of each quality on both sides, the tough ones in front. Whoever
    /// takes a hero then wins about every second time. The bounds leave a designer room.
    /// </summary>
    [Fact]
    public void EachHeroIsWorthAsMuchAsTheOthersOfItsQuality()
    {
        using var game = BuiltContent.StartGame();
        BuiltContent.LoadMain(game);
        var data = new RobotDataManager(CsCallLua.getConfData, XmlManager.instance.getXmlDocument);
        var byQuality = data.roleData.Values.GroupBy(hero => hero.quality).OrderBy(group => group.Key).Select(group => group.ToArray()).ToArray();
        var fights = data.roleData.Keys.ToDictionary(id => id, _ => (Won: 0, All: 0));

        for (var seed = 1; seed <= Fights; seed++)
        {
            var random = new Random(seed);
            // Both teams start from the same quality and go round from there. With five qualities
            // and first = 3, the six places take the groups 3, 4, 0, 1, 2 and 3.
            var first = random.Next(byQuality.Length);
            var teams = new[] { DrawTeam(), DrawTeam() };
            var winner = Fight(data, seed, random, teams);
            for (var camp = 1; camp <= 2; camp++)
            {
                foreach (var hero in teams[camp - 1])
                    fights[hero.id] = (fights[hero.id].Won + (camp == winner ? 1 : 0), fights[hero.id].All + 1);
            }

            RobotRoleDataBase[] DrawTeam() =>
                [.. Enumerable.Range(first, TeamSize).Select(quality => byQuality[quality % byQuality.Length]).Select(heroes => heroes[random.Next(heroes.Length)])];
        }

        Assert.All(fights, hero => Assert.InRange(hero.Value.Won / (double)hero.Value.All, 0.4, 0.6));
    }

    private static int Fight(RobotDataManager data, int seed, Random random, RobotRoleDataBase[][] teams)
    {
        // Stays 0 if the fight reports no end within the time; it then counts as fought, but as
        // won by neither camp.
        var winner = 0;
        var fight = new RobotFightManager(data, new Client.Framework.EventDispatcher(), seed);
        fight.addEvents();
        // Must listen before the fight starts, as the result comes only by this event.
        fight.events.addEventListener(ClientEvent.SC_FIGHT_FINISH, e => winner = (int)e.data!, 0);

        var id = 0u;
        for (var camp = 1; camp <= 2; camp++)
        {
            var columns = Enumerable.Range(0, 8).ToArray();
            // Taking the first six of eight shuffled columns gives the heroes of a camp different
            // ones, so no two share a cell.
            random.Shuffle(columns);
            for (var place = 0; place < TeamSize; place++)
            {
                var hero = teams[camp - 1][place];
                var (attack, skill) = (hero.levelDatas[0].skillDatas[0], hero.levelDatas[0].skillDatas[1]);
                // Heroes that reach further than 1 stand two rows back: row 6 instead of 4 for
                // camp 1, row 1 instead of 3 for camp 2.
                var fromMiddle = attack.attackDistance > 1 ? 2 : 0;
                var damage = hero.levelDatas[0].atk;
                fight.addRobotRole(new RobotRoleInfo
                {
                    serverId = ++id, configId = hero.id, level = 1, camp = camp, column = columns[place], row = camp == 1 ? 4 + fromMiddle : 3 - fromMiddle,
                    atkNum = skill.attackNumber > 1 ? 2u : 1u, atkDamage = (uint)damage, skillDemage = (uint)(damage * skill.attackAdd),
                });
            }
        }

        fight.startFight();
        // A single call plays the whole fight, so the winner is known when it returns.
        fight.update(LongestSeconds);
        return winner;
    }
}
