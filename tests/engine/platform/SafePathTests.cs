/*
 * Checks that a name resolves to a path below the root or is refused: TryResolve then gives false
 * and an empty path, and Resolve throws.
 */
namespace Orveline.Engine.Tests.Platform;

public sealed class SafePathTests
{
    [Theory]
    [InlineData("ab/hall.ab", "/game/ab/hall.ab")]
    [InlineData("/version.txt", "/game/version.txt")]
    [InlineData("a/../b", "/game/b")]
    [InlineData("..b/c..", "/game/..b/c..")]
    [InlineData("../other", null)]
    [InlineData("a/../../game2/b", null)]
    [InlineData("/../../etc/passwd", null)]
    [InlineData("//etc/passwd", "/game/etc/passwd")]
    [InlineData("a\\..\\..\\b", null)]
    [InlineData("C:/windows", null)]
    [InlineData("a\0b", null)]
    [InlineData(".", null)]
    [InlineData("", null)]
    public void ANameStaysBelowItsRoot(string name, string? expected)
    {
        // "a/../../game2/b" comes out as /game2/b, which begins with the letters "/game" but lies
        // beside that folder, so comparing text without the closing slash would accept it.
        Assert.Equal(expected != null, SafePath.TryResolve("/game/", name, out var path));
        Assert.Equal(expected ?? "", path);
        if (expected == null) Assert.Throws<UnauthorizedAccessException>(() => SafePath.Resolve("/game", name));
    }
}
