/*
 * Shows the board through showBoard on both entering and updating, and hides it with hideBoard on
 * leaving; the role steps are empty because this scene fills no roles.
 */
namespace Orveline.Client;

/// <summary>The bare board, before the first round.</summary>
public sealed class InitScene(CopyMediator mediator) : BoardScene(mediator), IScene
{
    public ESceneType sceneType => ESceneType.INITSCENE;

    public List<Role> roles { get; } = [];

    public void enter(object? value, Action? action) => update(value, action);

    public void update(object? value, Action? action) => showBoard(value);

    public void exit() => hideBoard();

    public void destory()
    {
    }

    public void recycleRoles()
    {
    }

    public void initRole()
    {
    }
}
