using System.Globalization;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>At each press of Q eight balls take their places on a copy of a path.</summary>
public sealed class loadingTest : Component
{
    private const int Balls = 8;

    private Transform? playerEffectRoot;

    /// <summary>Its first child's first child has the places, called "1" to "8".</summary>
    public SceneObject? pathPrefab { get; set; }

    public SceneObject? ballPrefab { get; set; }

    protected override void OnFrame(float seconds)
    {
        if (Input.WentDown(Key.Q)) playAnimation();
    }

    private void playAnimation()
    {
        var path = pathPrefab!.Copy(Object).Transform;
        (path.LocalScale, path.LocalPosition) = (Vector3.One, new Vector3(200, 0, 0));
        path.Object.SetActive(true);
        playerEffectRoot = path.GetChild(0).GetChild(0);
        for (var i = 1; i <= Balls; i++)
        {
            var ball = ballPrefab!.Copy(playerEffectRoot.Find(i.ToString(CultureInfo.InvariantCulture))!.Object);
            (ball.Transform.LocalScale, ball.Transform.LocalPosition) = (Vector3.One, Vector3.Zero);
            ball.SetActive(true);
        }
    }
}
