namespace Orveline.Client;

/// <summary>Moves the main camera: to the boards, between them, and when it shakes.</summary>
public class CameraController;
