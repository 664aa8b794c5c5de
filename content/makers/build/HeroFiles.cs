using System.Globalization;
using System.Text;
using Orveline.Content.Models.Heroes;

namespace Orveline.Content.Build;

/// <summary>The times of the heroes' movements as the scripts read them.</summary>
internal static class HeroFiles
{
    /// <summary>The table "HeroClips": for each job and clip its length and the moments at which it hits, in milliseconds.</summary>
    public static byte[] Lua
    {
        get
        {
            var text = new StringBuilder("return {\n");
            foreach (var job in Enum.GetValues<Job>())
            {
                text.Append(CultureInfo.InvariantCulture, $"    {job.ToString().ToLowerInvariant()} = {{\n");
                foreach (var clip in HeroClips.Of(job))
                {
                    var hits = string.Join(", ", clip.Hits.Select(ToMilliseconds));
                    text.Append(CultureInfo.InvariantCulture, $"        {clip.Name} = {{ time = {ToMilliseconds(clip.Seconds)}, hits = {{ {hits} }} }},\n");
                }

                text.Append("    },\n");
            }

            return Encoding.UTF8.GetBytes(text.Append("}\n").ToString());
        }
    }

    private static int ToMilliseconds(float seconds) => (int)MathF.Round(seconds * 1000);
}
