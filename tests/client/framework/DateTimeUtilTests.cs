/*
 * Checks the conversion between dates and whole seconds since 1970, for UTC dates, local dates and
 * texts in one exact format.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public class DateTimeUtilTests
{
    [Fact]
    public void StampsCountFrom1970InUtc()
    {
        Assert.Equal(1, DateTimeUtil.DateTimeToTimeStamp(new DateTime(1970, 1, 1, 0, 0, 1, DateTimeKind.Utc)));
        // Half a second before 1970 is -0.5, which is cut towards zero; rounding down would give
        // -1.
        Assert.Equal(0, DateTimeUtil.DateTimeToTimeStamp(new DateTime(1969, 12, 31, 23, 59, 59, 500, DateTimeKind.Utc)));

        // The text is read as local time, so the expected stamp is worked out from the machine's
        // own zone and the test holds in any zone.
        var local = new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Local);
        Assert.Equal(new DateTimeOffset(local).ToUnixTimeSeconds(), DateTimeUtil.stringToTimeStamp("2020-01-01 00:00:00"));
        Assert.Equal(local, DateTimeUtil.TimeStampToDateTime(DateTimeUtil.stringToTimeStamp("2020-01-01 00:00:00")));
        Assert.Throws<FormatException>(() => DateTimeUtil.stringToTimeStamp("2020-01-01"));
    }
}
