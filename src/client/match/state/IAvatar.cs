using System.Numerics;

namespace Orveline.Client;

/// <summary>A player's figure beside the board, as the match sees it.</summary>
public interface IAvatar
{
    Vector3 position { get; }

    bool activeSelf { get; }
}
