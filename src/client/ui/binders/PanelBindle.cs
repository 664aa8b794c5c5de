using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Base of the panels' records. A record sits on the top node of a panel and holds the widgets that the
/// scripts work with, each in a field of its own; the panel's template fills them in. The records
/// themselves are generated from the tables beside this file. Scripts take the record of any panel with
/// <c>panel:Get(PanelBindle)</c>.
/// </summary>
[ScriptVisible]
public abstract class PanelBindle(Type childType, string directoryName, bool isScriptStandardize) : Component
{
    private readonly string _directoryName = directoryName;
    private readonly bool _isScriptStandardize = isScriptStandardize;

    /// <summary>The scripts' number of the panel.</summary>
    public uint panelId;

    /// <summary>The record's own class.</summary>
    [ScriptHidden]
    public readonly Type childType = childType;

    public override string ToString() => $"{base.ToString()} ({_directoryName}{(_isScriptStandardize ? ", standard" : "")})";
}
