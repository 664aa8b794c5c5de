namespace Orveline.Client.DevTools;

/// <summary>One target on a test board.</summary>
/// <param name="gx">its column</param>
/// <param name="gy">its row</param>
/// <param name="gridIndex">the number of its cell</param>
public sealed record RoleGridInfo(int gx, int gy, uint gridIndex);

/// <summary>Where an effect stands, and whom it has hit how often.</summary>
/// <param name="attackNum">by the numbers of the cells</param>
public sealed record EffectGridInfo(int gx, int gy, Dictionary<uint, int> attackNum);

/// <summary>The order in which <see cref="FightAlgorithm"/> chooses the targets of an effect, for cells without roles.</summary>
public static class FightAITestEffectSort
{
    public static void sortEffect(List<RoleGridInfo> targets, EffectGridInfo effect)
    {
        targets.Sort((a, b) => keyOf(a).CompareTo(keyOf(b)));

        (int Hits, int Distance, int Rows, int Columns, int Row, int Column) keyOf(RoleGridInfo target)
        {
            var (columns, rows) = (Math.Abs(target.gx - effect.gx), Math.Abs(target.gy - effect.gy));
            return (effect.attackNum.GetValueOrDefault(target.gridIndex), columns + rows, rows, columns, target.gy, target.gx);
        }
    }
}
