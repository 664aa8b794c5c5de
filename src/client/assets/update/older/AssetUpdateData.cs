using System.Globalization;

namespace Orveline.Client;

/// <summary>
/// The older update's choice: reads the server's list of packages, compares it with what is installed, and queues
/// what to fetch. Of each kind that is the full package, or the steps that are missing.
/// </summary>
public sealed class AssetUpdateData
{
    // More steps than these are slower than the full package.
    private const int MostOtherSteps = 9;
    private const int MostHalfSteps = 29;

    private const string NoPath = "0";

    private string? lastDownLoadFileName;

    /// <param name="content">the list; a format error says which line is none</param>
    /// <param name="lastDownloadFileData">the record of a download that was interrupted and may go on</param>
    public AssetUpdateData(string content, string? lastDownloadFileData)
    {
        var lines = content.Split('\n').Select(line => line.Trim()).Where(line => line != "").ToArray();
        var head = split(lines[0], 9);
        apkVersion = numberOf(head[0]);
        var (halfVersion, otherVersion) = (numberOf(head[1]), numberOf(head[2]));
        apkNamePath = pathOf(head[3]);
        var entries = lines.Skip(1).Select(line => new UpdatePackageData(split(line, 7))).ToArray();
        var soVersion = entries.Select(entry => entry.soVersion).DefaultIfEmpty().Max();

        var (half, other) = (GameCommon.halfAssetVersion, GameCommon.otherAssetVersion);
        var isFistStartGame = other == 0;
        needToUpdateApk = GameCommon.apkVersion < apkVersion;
        needToUpdate = isFistStartGame || needToUpdateApk || half < halfVersion || other < otherVersion;
        needToRestart = GameCommon.soVersion < soVersion;

        resume(lastDownloadFileData);
        choose(
            entries.Where(entry => entry.otherVersion > other).Select(entry => entry.other),
            new ReadyLoadData(pathOf(head[5]), otherVersion, soVersion, long.Parse(head[8], CultureInfo.InvariantCulture), SourceType.OTHER),
            isFistStartGame || otherVersion - other > MostOtherSteps);
        choose(
            entries.Where(entry => entry.halfVersion > half).Select(entry => entry.half),
            new ReadyLoadData(pathOf(head[4]), halfVersion, 0, long.Parse(head[7], CultureInfo.InvariantCulture), SourceType.HALF),
            halfVersion - half > MostHalfSteps);
        if (needToUpdateApk)
            queue(new ReadyLoadData(apkNamePath, apkVersion, 0, long.Parse(head[6], CultureInfo.InvariantCulture), SourceType.APK));
    }

    public enum SourceType
    {
        HALF = 0,
        OTHER = 1,
        APK = 2,
    }

    public int apkVersion { get; }

    /// <summary>The installation package, relative to the server's address; null when there is none.</summary>
    public string? apkNamePath { get; }

    /// <summary>What to fetch, in order.</summary>
    public Queue<ReadyLoadData> readyLoadDatas { get; } = [];

    public long totalUpdateSize => readyLoadDatas.Sum(package => package.size);

    public bool needToUpdateApk { get; }

    public bool needToUpdate { get; }

    /// <summary>Something of the program itself is newer than what runs.</summary>
    public bool needToRestart { get; }

    private static string[] split(string line, int count)
    {
        var fields = line.Split('|');
        return fields.Length == count ? fields : throw new FormatException($"version list, \"{line}\": {fields.Length} fields, {count} expected");
    }

    private static int numberOf(string field) => int.Parse(field, CultureInfo.InvariantCulture);

    private static string? pathOf(string field) => field.Trim() is var path && path == NoPath ? null : path;

    private void resume(string? record)
    {
        if (string.IsNullOrEmpty(record)) return;
        var package = ReadyLoadData.fromRecord(record);
        queue(package);
        lastDownLoadFileName = package.path;
    }

    private void choose(IEnumerable<ReadyLoadData> steps, ReadyLoadData full, bool isFar)
    {
        var missing = steps.ToArray();
        if (isFar || missing.Sum(step => step.size) >= full.size) queue(full);
        else Array.ForEach(missing, queue);
    }

    // An interrupted download is in the queue already.
    private void queue(ReadyLoadData package)
    {
        if (!string.IsNullOrEmpty(package.path) && package.path != lastDownLoadFileName) readyLoadDatas.Enqueue(package);
    }

    /// <summary>One package to fetch.</summary>
    public readonly record struct ReadyLoadData(string? path, int version, int soversion, long size, SourceType type)
    {
        /// <summary>Its file's name, without the folders of the server.</summary>
        public string name => Path.GetFileName(path) is { Length: > 0 } name and not ("." or "..")
            ? name
            : throw new FormatException($"version list: \"{path}\" names no file");

        public static ReadyLoadData fromRecord(string record)
        {
            var fields = record.Split(',');
            return new(fields[0], numberOf(fields[1]), numberOf(fields[2]), long.Parse(fields[3], CultureInfo.InvariantCulture), (SourceType)numberOf(fields[4]));
        }

        public string toRecord() => $"{path},{version},{soversion},{size},{(int)type}";
    }

    /// <summary>One published update: a step of each kind.</summary>
    private sealed class UpdatePackageData(string[] fields)
    {
        public int halfVersion { get; } = numberOf(fields[0]);

        public int otherVersion { get; } = numberOf(fields[1]);

        public int soVersion { get; } = numberOf(fields[2]);

        public ReadyLoadData half => new(pathOf(fields[3]), halfVersion, 0, sizeOf(fields[5]), SourceType.HALF);

        public ReadyLoadData other => new(pathOf(fields[4]), otherVersion, soVersion, sizeOf(fields[6]), SourceType.OTHER);

        private static long sizeOf(string field) => long.Parse(field, CultureInfo.InvariantCulture);
    }
}
