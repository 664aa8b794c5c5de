namespace Orveline.Engine;

/// <summary>Forms of a shader beside those that a material's keywords choose.</summary>
[Flags]
internal enum DrawForm
{
    Plain = 0,

    /// <summary>The mesh has joints.</summary>
    Bends = 1,

    /// <summary>Scenery that is lit anew in each frame, with the dark edges of a finished picture.</summary>
    LiveScenery = 2,

    /// <summary>There is fog. A switch and no value: software drawing pays for both ways of an if.</summary>
    Fog = 4,

    /// <summary>Scenery that wears a picture of itself, drawn from elsewhere.</summary>
    OldPicture = 8,

    /// <summary>The mesh has joints, and each corner follows only one of them. Much quicker in software drawing.</summary>
    HasStiffParts = 16,
}
