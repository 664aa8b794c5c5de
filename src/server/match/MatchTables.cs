/*
 * Turns the content tables into the one MatchRules object that a match plays by. Read is the way
 * in: it calls the private readers for heroes, fetters, equipment and times, and has FightTables
 * read the fight's part. Names in the tables become references here, so the order counts:
 * formations first, then the tempers that name them, then the computer players that name a temper.
 * Nothing is kept between calls.
 */
using Orveline.Server.Fights;

namespace Orveline.Server.Matches;

/// <summary>Reads the numbers of a match.</summary>
internal static class MatchTables
{
    public static MatchRules Read(ContentTables tables)
    {
        var row = tables["MatchRules"];
        var (interest, train) = (row.Row("interest"), row.Row("train"));
        // Built before all else, as the tempers and "forgotten" look formations up by name; a name
        // that isn't there throws and ends the reading.
        var formations = row.Row("formations").Rows().ToDictionary(formation => (string)formation.Key,
            formation => new Formation(formation.Row.Numbers("near"), formation.Row.Numbers("far"), formation.Row.Numbers("columns")));
        // Sorted by name, so that the index which Seating.Make draws by chance doesn't depend on
        // the order of the rows.
        var tempers = new SortedDictionary<string, Temper>(row.Row("tempers").Rows().ToDictionary(
            temper => (string)temper.Key, temper => ReadTemper((string)temper.Key, temper.Row, formations)));
        // Tables become a list in the order of their keys, and Seating takes table n at n - 1. So
        // the keys must run from 1 without gaps: with 1, 2 and 4, table 4 would be found as the
        // third. The interest's "each" can't be 0, since Income.Of divides the gold by it.
        return new MatchRules
        {
            Heroes = ReadHeroes(tables), Fetters = ReadFetters(tables), Equipment = ReadEquipment(tables), Fight = FightTables.ReadRules(tables),
            Players = row.Number("players"), Health = row.Number("health"), StartGold = row.Number("startGold"),
            StartLevel = row.Number("startLevel"), MostLevel = row.Number("mostLevel"), Bench = row.Number("bench"),
            Times = ReadTimes(row.Row("seconds")),
            Income = row.Numbers("income"), WinGold = row.Number("win"), RunGold = row.Numbers("run"),
            InterestStep = interest.Number("each"), MostInterest = interest.Number("most"),
            Cards = row.Number("cards"), RefreshCost = row.Number("refresh"),
            Copies = row.Numbers("copies"), Odds = ByNumber(row.Row("odds"), ReadList),
            RoundExperience = row.Number("roundExperience"), TrainCost = train.Number("gold"), TrainExperience = train.Number("experience"),
            ToNextLevel = ByNumber(row.Row("toNextLevel"), ReadNumber),
            Bids = ByNumber(row.Row("bids"), ReadList), BidHeroes = row.Number("bidHeroes"), BidStar = row.Number("bidStar"),
            BidLeast = row.Number("bidLeast"), Drops = ByNumber(row.Row("drops"), ReadNumber),
            EquipmentEach = row.Number("equipmentEach"), HurtEachHero = row.Number("hurtEachHero"),
            Tables = [.. ByNumber(row.Row("tables"), ReadList).OrderBy(table => table.Key).Select(table => table.Value)],
            Computers = ReadComputers(row, tempers), Tempers = [.. tempers.Values], Forgotten = formations[row.Text("forgotten")],
            WorthOfQuality = row.Fractions("worthOfQuality"), RankExperience = row.Numbers("rankExperience"),
        };
    }

    private static Hero[] ReadHeroes(ContentTables tables)
    {
        var (kinds, levels) = (tables["HeroKinds"], tables["RoleLevelDataConf"]);
        return [.. tables["Heroes"].Rows().Select(hero =>
        {
            // The job's row serves twice: for its id and for the hero's values in a fight.
            var (id, job) = (hero.Row.Number("id"), kinds.Row("jobs").Row(hero.Row.Text("job")));
            return new Hero((uint)id, hero.Row.Number("quality"), kinds.Row("races").Row(hero.Row.Text("race")).Number("id"), job.Number("id"),
                FightTables.ReadHero(hero.Row, job, levels.Row((long)id)));
        }).OrderBy(hero => hero.Id)];
    }

    private static Fetter[] ReadFetters(ContentTables tables)
    {
        const int wholeTeam = 2;
        // Of the target types only one thing is kept: whether 2 is among them, so 1 and 2 together
        // give true, 1 alone false.
        return [.. tables["GroupBuffConf"].Rows().Select(fetter => new Fetter(
            Convert.ToInt32(fetter.Key), (Gain)fetter.Row.Number("property"), fetter.Row.Numbers("lv1TargetType").Contains(wholeTeam),
            fetter.Row.Numbers("upStarNumNeed"), fetter.Row.Numbers("percents"))).OrderBy(fetter => fetter.Id)];
    }

    private static Equipment[] ReadEquipment(ContentTables tables)
    {
        return [.. tables["EquipConf"].Rows().Select(piece =>
        {
            // Ids and values belong together by position. What the longer list has beyond the
            // shorter is dropped; an id that comes twice throws.
            var gains = piece.Row.Numbers("propid").Zip(piece.Row.Numbers("propvalue")).ToDictionary(gain => (Gain)gain.First, gain => gain.Second);
            // A gain that the piece lacks counts as 0; gains other than these three are left out.
            return new Equipment(Convert.ToUInt32(piece.Key), piece.Row.Number("groupid"), piece.Row.Number("quality"),
                gains.GetValueOrDefault(Gain.Health), gains.GetValueOrDefault(Gain.Attack), gains.GetValueOrDefault(Gain.Power));
        }).OrderBy(piece => piece.Id)];
    }

    /// <summary>
    /// The values go by position, so their order must be that of MatchTimes' parameters.
    /// </summary>
    private static MatchTimes ReadTimes(TableRow row) => new(
        row.Fraction("seek"), row.Fraction("load"), row.Fraction("entry"), row.Fraction("ready"), row.Fraction("opening"),
        row.Fraction("firstPrepare"), row.Fraction("prepare"), row.Fraction("meet"), row.Fraction("fallToAttack"),
        row.Fraction("attackToEnd"), row.Fraction("roundEnd"),
        row.Fraction("bidReady"), row.Fraction("firstBid"), row.Fraction("bid"), row.Fraction("bidResult"), row.Fraction("bidLock"), row.Fraction("bidEnd"));

    private static Temper ReadTemper(string name, TableRow row, Dictionary<string, Formation> formations) => new(
        name, row.Number("reserve"), row.Number("spendFrom"), row.Fraction("lead"), row.Fraction("kinship"), row.Fraction("daring"),
        row.IsTrue("chases"), formations[row.Text("formation")]);

    /// <summary>
    /// The items only give the count; the rows are then read by the keys 1, 2, 3 and on. This order
    /// matters, as Seating makes a computer player's id from its position. Without a temper it gets
    /// null, and Seating draws one for each match.
    /// </summary>
    private static ComputerInfo[] ReadComputers(TableRow row, IReadOnlyDictionary<string, Temper> tempers) =>
        [.. row.Row("computers").Cells.Items().Select((_, place) => row.Row("computers").Row(place + 1L)).Select(computer => new ComputerInfo(
            computer.Text("name"), computer.Text("icon"), computer.Has("temper") ? tempers[computer.Text("temper")] : null))];

    /// <summary>
    /// The reader gets the table and the key as it stands there, while the result is keyed by the
    /// int made from it. Two keys that give the same int throw.
    /// </summary>
    private static Dictionary<int, T> ByNumber<T>(TableRow table, Func<TableRow, object, T> read) =>
        table.Cells.ToDictionary(cell => Convert.ToInt32(cell.Key), cell => read(table, cell.Key));

    private static int ReadNumber(TableRow table, object key) => table.Number(key);

    private static int[] ReadList(TableRow table, object key) => table.Numbers(key);
}
