using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>Converts between dates and time stamps, which count from 1970-01-01 00:00 UTC.</summary>
[ScriptVisible]
public static class DateTimeUtil
{
    public static readonly DateTime timeStampStartTime = DateTime.UnixEpoch;

    /// <summary>Whole seconds.</summary>
    public static long DateTimeToTimeStamp(DateTime dateTime) =>
        (long)GetTimeInterval(timeStampStartTime, dateTime.ToUniversalTime()).TotalSeconds;

    /// <summary>Whole milliseconds.</summary>
    public static long DateTimeToLongTimeStamp(DateTime dateTime) =>
        (long)GetTimeInterval(timeStampStartTime, dateTime.ToUniversalTime()).TotalMilliseconds;

    /// <summary>The local time of a stamp in seconds.</summary>
    public static DateTime TimeStampToDateTime(long timeStamp) =>
        timeStampStartTime.AddSeconds(timeStamp).ToLocalTime();

    /// <summary>The local time of a stamp in milliseconds.</summary>
    public static DateTime LongTimeStampToDateTime(long longTimeStamp) =>
        timeStampStartTime.AddMilliseconds(longTimeStamp).ToLocalTime();

    /// <summary>The stamp of a local time written like "2020-01-31 18:30:00".</summary>
    public static long stringToTimeStamp(string date) => DateTimeToTimeStamp(
        DateTime.ParseExact(date, "yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.AssumeLocal));

    public static TimeSpan GetTimeInterval(DateTime from, DateTime to) => to - from;

    /// <summary>The local time of 1970 plus the stamp: unlike <see cref="TimeStampToDateTime"/> it knows no summer time.</summary>
    public static DateTime StampToDateTime(long stamp) => timeStampStartTime.ToLocalTime().AddSeconds(stamp);
}
