using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>The widgets of the message box.</summary>
public class MessagePanelBindler : Component
{
    public Text txtTitle { get; set; } = null!;

    public Text txtContent { get; set; } = null!;

    public Text txtYes { get; set; } = null!;

    public Text txtNo { get; set; } = null!;

    public SceneObject btnYes { get; set; } = null!;

    public SceneObject btnNo { get; set; } = null!;

    /// <summary>Counts down, where the scripts use it.</summary>
    public Text count { get; set; } = null!;
}
