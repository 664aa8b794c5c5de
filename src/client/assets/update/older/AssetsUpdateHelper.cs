using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// What the older update remembers from one start to the next: whether the shipped archive is extracted, which
/// download was under way, and which versions are installed.
/// </summary>
public sealed class AssetsUpdateHelper
{
    private const string Tag = "qatlo";
    private const int RecordLength = 128;
    private const int FileLength = 146;
    private const string NoRecord = "0";

    // Keeps the file from being changed by accident, not from anyone who wants to read it.
    private const byte Key = 0x5B;

    private static readonly Singleton<AssetsUpdateHelper> _instance = new(() => new AssetsUpdateHelper());

    private readonly string saveFilePath = GameCommon.targetPath + "/state.dat";
    private bool _isExtract;

    public static AssetsUpdateHelper instance => _instance.Value;

    /// <summary>The shipped archive is extracted.</summary>
    public bool isExtract
    {
        get => _isExtract;
        set
        {
            _isExtract = value;
            saveFile();
        }
    }

    /// <summary>The package whose download was under way: path, version, so version, size and kind with commas between.</summary>
    public string? lastDownloadData { get; private set; }

    /// <summary>The path of that package.</summary>
    public string? lastDownloadFileName { get; set; }

    public void initDatas()
    {
        _isExtract = false;
        lastDownloadData = null;
        readFile();
    }

    public void readFile()
    {
        if (!File.Exists(saveFilePath)) return;

        var file = new ByteBuffer(mask(File.ReadAllBytes(saveFilePath)));
        if (file.ToBytes().Length != FileLength || file.ReadStringFixedLength(Tag.Length) != Tag)
        {
            File.Delete(saveFilePath);
            return;
        }

        _isExtract = file.ReadByte() != 0;
        var record = file.ReadStringFixedLength(RecordLength);
        if (record != NoRecord)
        {
            lastDownloadData = record;
            lastDownloadFileName = record.Split(',')[0];
        }

        GameCommon.soVersion = file.ReadInt();
        GameCommon.halfAssetVersion = file.ReadInt();
        GameCommon.otherAssetVersion = file.ReadInt();
    }

    public void saveFile()
    {
        var file = new ByteBuffer();
        file.WriteStringFixedLength(Tag, Tag.Length);
        file.WriteByte((byte)(isExtract ? 1 : 0));
        file.WriteStringFixedLength(string.IsNullOrEmpty(lastDownloadData) ? NoRecord : lastDownloadData, RecordLength);
        file.WriteInt(GameCommon.soVersion);
        file.WriteInt(GameCommon.halfAssetVersion);
        file.WriteInt(GameCommon.otherAssetVersion);
        AtomicFile.Write(saveFilePath, mask(file.ToBytes()));
    }

    public void setHalfAssetVersion(int version)
    {
        GameCommon.halfAssetVersion = version;
        saveFile();
    }

    public void setOtherAssetVersion(int version)
    {
        GameCommon.otherAssetVersion = version;
        saveFile();
    }

    /// <summary>Only a newer one counts.</summary>
    public void setSoVersion(int version)
    {
        if (version == 0 || version <= GameCommon.soVersion) return;
        GameCommon.soVersion = version;
        saveFile();
    }

    /// <summary>Remembers a download that begins, or with null that it has ended.</summary>
    public void updateLastDownloadData(AssetUpdateData.ReadyLoadData? item)
    {
        lastDownloadData = item?.toRecord();
        if (lastDownloadData != null && System.Text.Encoding.UTF8.GetByteCount(lastDownloadData) > RecordLength)
        {
            Log.Warning($"{lastDownloadData}: too long to be remembered, so this download won't go on after a break");
            lastDownloadData = null;
        }

        saveFile();
    }

    private static byte[] mask(byte[] bytes) => Array.ConvertAll(bytes, value => (byte)(value ^ Key));
}
