using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The shared objects of the interface.</summary>
[ScriptVisible]
public sealed class BindlerCommon
{
    private static readonly Singleton<BindlerCommon> _instance = new(() => new BindlerCommon());

    public static BindlerCommon instance => _instance.Value;

    /// <summary>Set by the root itself when it is created.</summary>
    public UIRoot? uiRoot { get; set; }
}
