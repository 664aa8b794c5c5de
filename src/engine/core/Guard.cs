namespace Orveline.Engine;

/// <summary>Ends one broken callback with a line in the log, so that the rest of the frame goes on.</summary>
public static class Guard
{
    public static bool Run(Action action, string during)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, during);
            return false;
        }
    }
}
