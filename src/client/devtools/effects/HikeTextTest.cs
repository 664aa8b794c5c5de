using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>How a text leaves the one whom it tells about.</summary>
public enum EHikeType
{
    /// <summary>A hit: jumps aside, grows and shrinks away.</summary>
    受击 = 0,

    /// <summary>Rises straight, grows and fades.</summary>
    上下 = 1,

    /// <summary>Jumps anywhere, grows and fades.</summary>
    随机方向 = 2,

    /// <summary>As a hit, towards the middle of the board.</summary>
    棋手 = 3,
}

/// <summary>Shows floating texts over somebody, with times, ways and sizes to play with. Times are seconds.</summary>
public sealed class HikeTextTest : Component
{
    // The settings for chance are whole numbers.
    private const float Tenth = 0.1f;

    private readonly Queue<SceneObject> objPool = [];

    public EHikeType hikeType { get; set; }

    /// <summary>What all texts are copied from.</summary>
    public SceneObject? hurtText { get; set; }

    public Transform? hurtParent { get; set; }

    public Transform? targetTransform { get; set; }

    public string content { get; set; } = "-200";

    /// <summary>From the target to where the text begins.</summary>
    public Vector3 transformDelta { get; set; } = new(0, 2, 0);

    /// <summary>From the target to where the text ends.</summary>
    public Vector3 finalPosDelta { get; set; } = new(2, 0, 0);

    public float jumpPower { get; set; } = 2;

    /// <summary>From begin to end.</summary>
    public float transtionTime { get; set; } = 0.8f;

    /// <summary>How long a text that rises straight grows.</summary>
    public float timeToScale { get; set; } = 0.3f;

    public Vector3 initScale { get; set; } = Vector3.One;

    public Vector3 transtionScale { get; set; } = new(1.5f);

    public Vector3 finalScale { get; set; }

    public int minX { get; set; } = -5;

    public int maxX { get; set; } = 5;

    public int minJumpPower { get; set; } = -2;

    public int maxJumpPower { get; set; } = 2;

    public void onPlayerClick()
    {
        if (hikeType == EHikeType.上下 && transtionTime <= timeToScale)
        {
            Log.Error("定时缩放时长超过整体效果时长");
            return;
        }

        var text = getShowObj();
        switch (hikeType)
        {
            case EHikeType.受击: onHurtHp(text); break;
            case EHikeType.上下: onPropAdd(text); break;
            case EHikeType.随机方向: randomDirection(text); break;
            case EHikeType.棋手: chessHurt(text); break;
        }
    }

    private SceneObject getShowObj()
    {
        if (!objPool.TryDequeue(out var text)) text = hurtText!.Copy(hurtParent!.Object);
        text.SetActive(true);
        var label = text.GetInChildren<RichText>()!;
        (label.Content, label.Colour) = (content, label.Colour.WithAlpha(1));
        text.Transform.Position = targetTransform!.Position + transformDelta;
        text.Transform.LocalScale = initScale;
        return text;
    }

    private void onHurtHp(SceneObject text) => jumpAside(text, finalPosDelta);

    private void chessHurt(SceneObject text)
    {
        var place = targetTransform!.Position.X;
        jumpAside(text, finalPosDelta with { X = place == 0 ? 0 : -MathF.Sign(place) * finalPosDelta.X });
    }

    private void onPropAdd(SceneObject text)
    {
        var end = text.Transform.Position with { Y = targetTransform!.Position.Y + finalPosDelta.Y };
        Tweens.Move(text.Transform, end, transtionTime).OnComplete(() => putBack(text));
        growAndFade(text, timeToScale);
    }

    private void randomDirection(SceneObject text)
    {
        var (aside, height) = (Chance.Range(minX, maxX) * Tenth, Chance.Range(minJumpPower, maxJumpPower) * Tenth);
        jump(text, finalPosDelta with { X = aside }, height);
        growAndFade(text, transtionTime / 2);
    }

    private void jumpAside(SceneObject text, Vector3 way)
    {
        jump(text, way, jumpPower);
        Tweens.Scale(text.Transform, transtionScale, transtionTime / 2)
            .OnComplete(() => Tweens.Scale(text.Transform, finalScale, transtionTime / 2));
    }

    private void jump(SceneObject text, Vector3 way, float height) =>
        Tweens.Jump(text.Transform, targetTransform!.Position + way, height, transtionTime).OnComplete(() => putBack(text));

    private void growAndFade(SceneObject text, float growSeconds)
    {
        var label = text.GetInChildren<RichText>()!;
        Tweens.Scale(text.Transform, transtionScale, growSeconds).OnComplete(() =>
            Tweens.Value(label, 1, 0, transtionTime - growSeconds, alpha => label.Colour = label.Colour.WithAlpha(alpha)));
    }

    private void putBack(SceneObject text)
    {
        // Its growth may be a frame behind.
        Tweens.KillAllOf(text.Transform);
        Tweens.KillAllOf(text.GetInChildren<RichText>()!);
        text.SetActive(false);
        objPool.Enqueue(text);
    }
}
