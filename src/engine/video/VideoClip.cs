using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// A film as numbered pictures. The file "intro.video" says <c>{ "framesPerSecond": 12, "frames": 96 }</c>, and the
/// folder "intro" beside it holds "1.jpg" to "96.jpg". They stay packed until they are shown.
/// </summary>
public sealed class VideoClip(string name, float framesPerSecond, IReadOnlyList<byte[]> frames)
{
    public string Name { get; } = name;

    public float Seconds => frames.Count / framesPerSecond;

    /// <summary>Number of the frame that is seen at a time, from 0; the last one stays.</summary>
    public int FrameAt(float seconds) => Math.Clamp((int)(seconds * framesPerSecond), 0, frames.Count - 1);

    public Texture Decode(int frame) => Texture.Load($"{Name}, frame {frame + 1}", frames[frame]);

    internal static VideoClip Read(AssetFile file)
    {
        using var json = JsonDocument.Parse(file.Bytes);
        var framesPerSecond = json.RootElement.GetProperty("framesPerSecond").GetSingle();
        var frames = Enumerable.Range(1, json.RootElement.GetProperty("frames").GetInt32())
            .Select(number => file.ReadBeside($"{file.Name}/{number}.jpg") ?? throw new InvalidDataException($"frame {number} is missing"))
            .ToArray();
        return frames.Length > 0 && framesPerSecond > 0
            ? new VideoClip(file.Name, framesPerSecond, frames)
            : throw new InvalidDataException("frames and framesPerSecond must be above 0");
    }

    /// <summary>One second of a visible placeholder, without a picture file behind it.</summary>
    internal static VideoClip Placeholder(string name) => new(name, 1, [[]]);
}
