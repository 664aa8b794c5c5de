/*
 * Checks the geometry of ChessPlayerPosConvert: where an avatar ends up, whether it goes by way of
 * a corner and turns at the end, how a place looks from the rival's side and how it is scaled for
 * the server.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Tests.Match;

public sealed class AvatarPositionTests
{
    private static readonly Vector3 _home = ChessPlayerPosConvert.masterPos;

    /// <summary>
    /// Targets are pulled back to where avatars may stand: (15, 20) ends at (10, 10), and (-9.5,
    /// -20) at (-9.5, -10).
    /// </summary>
    [Theory]
    [InlineData(-13.46f, -10.98f, -11, -12, -12, -12, false, true)] // home: never at the board's edge
    [InlineData(-13.46f, -10.98f, 15, 20, 10, 10, true, false)]    // on to the board, past its corner
    [InlineData(0, 0, -13.46f, -10.98f, -13.46f, -10.98f, true, true)]
    [InlineData(-9, -9, -13.46f, -10.98f, -13.46f, -10.98f, false, true)] // not beyond the corner
    [InlineData(0, 0, -9.5f, -20, -9.5f, -10, false, false)]
    public void AvatarsWalkHomeOrOnToTheBoard(
        float startX, float startZ, float x, float z, float endX, float endZ, bool passesCorner, bool looksHome)
    {
        var way = ChessPlayerPosConvert.getMoveInfo(new(startX, 0, startZ), new(x, 0, z));

        Assert.Equal(new Vector3(endX, 0, endZ), way.finalPos);
        Assert.Equal((passesCorner, looksHome), (way.hasTranstionPos, way.hasFinalRotate));
    }

    /// <summary>
    /// Places on the board are mirrored through its middle, while the two places beside it are
    /// exchanged for each other, since they don't lie exactly opposite.
    /// </summary>
    [Theory]
    [InlineData(3, -4, -3, 4)]
    [InlineData(10, 0, -10, 0)] // the edge belongs to the board
    [InlineData(-13.46f, -10.98f, 13.06f, 6.72f)]
    [InlineData(13.06f, 6.72f, -13.46f, -10.98f)]
    public void TheRivalSeesTheBoardFromTheOtherSide(float x, float z, float otherX, float otherZ)
    {
        Assert.Equal(new Vector3(otherX, 0, otherZ), ChessPlayerPosConvert.getConvertPos(new(x, 0, z)));
        Assert.Equal(230, Angles.ToEuler(ChessPlayerPosConvert.getConvertRotate(ChessPlayerPosConvert.homeRotate)).Y, 0.01f);
    }

    /// <summary>
    /// Rounding goes towards positive infinity, not away from zero: -0.0015 becomes -1.5 and then
    /// -1.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 250)]
    [InlineData(0.0001f, 1)]
    [InlineData(-0.0015f, -1)]
    public void TheServerCountsThousandthsRoundedUp(float here, float there) =>
        Assert.Equal(there, ChessPlayerPosConvert.v3ToServer(new(here, 0, 0)).X);

    [Fact]
    public void WhoVisitsLooksAtTheHost()
    {
        // Half a unit beside oppPos still counts as visiting; the middle of the board does not.
        var way = ChessPlayerPosConvert.getReverseMoveInfo(new(8.7f, 0, 6.3f), ChessPlayerPosConvert.oppPos + new Vector3(0.5f, 0, 0));
        Assert.Equal((false, true), (way.hasTranstionPos, way.hasFinalRotate));
        Assert.False(ChessPlayerPosConvert.getReverseMoveInfo(_home, Vector3.Zero).hasFinalRotate);
    }
}
