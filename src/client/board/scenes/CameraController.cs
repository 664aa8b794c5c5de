namespace Orveline.Client;

/// <summary>Will shake the main camera when a skill asks for it.</summary>
public class CameraController;
