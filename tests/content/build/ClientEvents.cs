/*
 * Reads the client's source as text and sorts each mention of an event into heard or told, and
 * notes which of the told ones reach the scripts. FindNames gets the known events from the
 * assembly by reflection, and the constructor then does all the searching, so the three
 * dictionaries are complete once the object exists. They are keyed by the event's value and not by
 * the constant's name.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Orveline.Client;
using Orveline.Client.Framework;

namespace Orveline.Content.Tests.Build;

/// <summary>Which events the program listens to and which it tells, from its source. Each name comes with a place.</summary>
internal sealed partial class ClientEvents
{
    private static readonly string[] _listening = ["listen", "add", "answer", "intercept", "addEventListener", ""];

    private readonly Dictionary<string, string> _names = FindNames();

    public ClientEvents()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(BuiltContent.Source, "../src/client"), "*.cs", SearchOption.AllDirectories))
        {
            var code = File.ReadAllText(file);
            // The pattern fits any two capitalised names with a dot between them; those that
            // aren't known events drop out here.
            foreach (var mention in Mention().Matches(code).Where(mention => _names.ContainsKey(mention.Groups["name"].Value)))
            {
                var name = _names[mention.Groups["name"].Value];
                // The rest reaches to the next semicolon, so it includes later arguments such as a
                // closing "true". A semicolon must follow each mention.
                var (callee, rest) = (mention.Groups["callee"], code[mention.Index..code.IndexOf(';', mention.Index)]);
                var place = $"{Path.GetFileName(file)}:{code.AsSpan(0, mention.Index).Count('\n') + 1}";
                // Taking a listener away or asking for one is neither hearing nor telling.
                if (Regex.IsMatch(callee.Value, "^(remove|un|has)")) continue;
                // A mention that doesn't directly follow an opening parenthesis has no callee and
                // counts as told.
                if (callee.Success && _listening.Contains(callee.Value))
                {
                    // A later mention replaces an earlier one, so one place is kept for each
                    // event.
                    Heard[name] = place;
                    continue;
                }

                Told[name] = place;
                // A callee whose name starts with "dispatch" needs CsCallLua before it or a "true"
                // in its statement; other callees count without that.
                if (TellsScripts(callee.Value, rest)) ToldToScripts[name] = place;
            }
        }
    }

    public Dictionary<string, string> Heard { get; } = [];

    public Dictionary<string, string> Told { get; } = [];

    /// <summary>Those of them that the scripts hear too.</summary>
    public Dictionary<string, string> ToldToScripts { get; } = [];

    /// <summary>A method of the program's own, which tells for others, knows best.</summary>
    private static bool TellsScripts(string callee, string rest) => !callee.StartsWith("dispatch") || Regex.IsMatch(rest, @"^CsCallLua|\btrue\b");

    /// <summary>The names by "Class.MEMBER".</summary>
    private static Dictionary<string, string> FindNames() => typeof(CopyMediator).Assembly.GetTypes()
        .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(field => field.DeclaringType!.Name.Contains("Event") && field.IsLiteral || field.FieldType.IsSubclassOf(typeof(EventName)))
        .Select(field => (Key: $"{field.DeclaringType!.Name}.{field.Name}", Name: field.GetValue(null)?.ToString()))
        .Where(field => field.Name != null).ToDictionary(field => field.Key, field => field.Name!);

    /// <summary>
    /// From "CsCallLua.dispatch(FightEventType.X" it takes "dispatch" as callee and
    /// "FightEventType.X" as name. Type arguments before the parenthesis are skipped.
    /// </summary>
    [GeneratedRegex(@"((CsCallLua\.)?(?<callee>\w*)(<[^()]*>)?\(\s*)?\b(?<name>[A-Z]\w*\.[A-Z]\w*)\b")]
    private static partial Regex Mention();
}
