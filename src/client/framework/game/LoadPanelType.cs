using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What the player sees while assets load.</summary>
[ScriptVisible]
public enum LoadPanelType
{
    NONE = 0,
    WINDOW_PANEL = 1,
    FULL_SCENE_PANEL = 2,
}

/// <summary>Tells whether the assets of a request are there.</summary>
public delegate void LoadCallBack(bool isLoaded);
