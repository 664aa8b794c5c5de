namespace Orveline.Client;

/// <summary>A queue that shows its progress on the object that it sits on, and is only seen while it works.</summary>
public abstract class LoaderPanel : LoaderBase
{
    public virtual void show()
    {
        Object.SetActive(true);
        setProperss(0);
    }

    public virtual void hiden()
    {
        clearCounts();
        Object.SetActive(false);
    }

    /// <summary>Shows a progress from 0 to 1.</summary>
    public abstract void setProperss(float value);

    public abstract void setText(string text);

    /// <summary>Drops the queue, and the panel with it: nobody would take it away later.</summary>
    public override void clear()
    {
        base.clear();
        hiden();
    }

    protected override void showProgress() => setProperss(progress);

    protected override void loadAllFinished()
    {
        hiden();
        base.loadAllFinished();
    }
}
