using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Shows the buffs of one role: an effect that lasts, another model, another look. Models and looks change one after
/// the other, in the order in which the buffs came; when one ends, those of the buffs before it are seen again.
/// </summary>
public sealed class BuffManager
{
    private readonly Role _role;
    private readonly List<BuffData> _buffs = [];

    // Those whose effects still wait for the looks before them.
    private readonly List<BuffData> _unseen = [];
    private readonly TaskManager _taskManager = new();

    public BuffManager(Role role)
    {
        _role = role;
        _taskManager.start();
    }

    /// <summary>One of them lets the role stand still.</summary>
    internal bool holds => _buffs.Exists(static buff => buff.stopAction);

    public void addBuff(BuffData buff)
    {
        _buffs.Add(buff);
        if (buff.stopAction) _role.roleAction.stop();
        if (buff.effectID != 0)
        {
            _unseen.Add(buff);
            _taskManager.addTask(new PlayEffectTask(buff, _role, this));
        }

        if (buff.changeModel is { Length: > 0 }) _taskManager.addTask(new ChangeModelTask(_role, buff, this));
        if (buff.changeShader != "") _taskManager.addTask(new ChangeShaderTask(_role, buff, this));
    }

    public void removeBuff(BuffData buff)
    {
        if (!_buffs.Remove(buff)) return;

        if (buff.effectID != 0 && !_unseen.Remove(buff)) _role.removeEffectBy((uint)buff.effectID);
        showWhatRemains(buff);
        // Another one may still hold it.
        if (!buff.stopAction || holds) return;
        _role.roleAction.idle();
        _role.stopActing();
    }

    public void removeAllBuffs()
    {
        while (_buffs is [var first, ..]) removeBuff(first);
    }

    /// <summary>Looks that still wait are never seen.</summary>
    public void destroy()
    {
        _taskManager.stop();
        _buffs.Clear();
    }

    internal bool has(BuffData buff) => _buffs.Contains(buff);

    /// <summary>False when the buff was over before its effect could begin.</summary>
    internal bool beginEffect(BuffData buff) => _unseen.Remove(buff);

    private void showWhatRemains(BuffData ended)
    {
        var model = _buffs.FindLast(buff => buff.changeModel is { Length: > 0 });
        var look = _buffs.FindLast(buff => buff.changeShader != "");
        if (model != null && ended.changeModel != null)
        {
            _taskManager.addTask(new ChangeModelTask(_role, model, this));
            if (model.changeShader != "") _taskManager.addTask(new ChangeShaderTask(_role, model, this));
        }
        else if (look != null)
        {
            _taskManager.addTask(new ChangeShaderTask(_role, look, this));
        }
        else if (ended.changeShader != "")
        {
            _role.recoveryShader();
        }
    }
}

/// <summary>Plays an effect of a buff.</summary>
public sealed class PlayEffectTask(BuffData buff, Role player, BuffManager buffs) : TaskBase
{
    public override void execute()
    {
        if (buffs.beginEffect(buff)) player.playFightEffect((uint)buff.effectID, player, null);
        state = TaskState.Finished;
    }
}

/// <summary>Turns a role into something else. What can't be done counts as done, or the role would wait for ever.</summary>
public sealed class ChangeModelTask(Role role, BuffData buff, BuffManager buffs) : TaskBase, IPartOfMatch
{
    // The buff may end while the task waits.
    private bool isWanted => !role.isDeath && !role.isDestroy && buffs.has(buff) && buff.changeModel is [not "", ..];

    public override void execute()
    {
        state = TaskState.Executing;
        Timmer.instance.addDelayCallBack(buffs.has(buff) ? buff.delay : 0, load, null);
    }

    private void load(object? data)
    {
        if (isWanted) Mediator.loadResourceByIds(_ => change(), LoadPanelType.NONE, 0, buff.changeModel![0]);
        else state = TaskState.Finished;
    }

    private void change()
    {
        state = TaskState.Finished;
        if (!isWanted) return;

        var modelId = buff.changeModel![0];
        role.roleData!.setCurFightingModelId(modelId);
        role.changeModel(modelId, Mediator.getAssetById(modelId) as Template);
        if (buff.changeModel is [_, not "" and var clip, ..]) role.roleAction.startAction(clip, loop: false);
    }
}

/// <summary>Gives a role another look.</summary>
public sealed class ChangeShaderTask(Role role, BuffData buff, BuffManager buffs) : TaskBase, IPartOfMatch
{
    public override void execute()
    {
        state = TaskState.Executing;
        Timmer.instance.addDelayCallBack(buffs.has(buff) ? buff.delay : 0, change, null);
    }

    private void change(object? data)
    {
        state = TaskState.Finished;
        if (!role.isDeath && !role.isDestroy && buffs.has(buff) && role.Bindler is { } view) changeLook(view, buff.changeShader);
    }

    private void changeLook(RoleBindler view, string shader)
    {
        switch (buff.shaderType)
        {
            case 1: view.changeHideSelfShader(shader, new Colour(0, 0, 1), true, new Vector2(1, 2), 3, new Colour(0, 1, 1), 8, 1, 0.8f); break;
            case 2: view.changeHideSelfShader(shader, new Colour(1, 0.57f, 0), false, Vector2.One, 2, new Colour(3, 2, 0), 3, 0, 0); break;
            case 3: view.changeHideSelfShader(shader, new Colour(0.7f, 0.7f, 0.7f), false, Vector2.One, 2, new Colour(4, 0, 0), 2, 0, 0); break;
            case 4: view.changeAssassinShader(shader); break;
            case 5: view.changeIceShader(shader); break;
            case 6: view.changeEndShader(shader); break;
            case 7: view.changeNetherShader(shader); break;
        }
    }
}
