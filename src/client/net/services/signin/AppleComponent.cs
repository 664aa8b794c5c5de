using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What the sign-in service tells of a player. Name and e-mail come with some sign-ins only.</summary>
/// <param name="IdentityToken">proves to the account service who it is</param>
public sealed record AppleUser(string DisplayName, string IdentityToken, string Email);

/// <summary>The platform's own sign-in. This is that of a desktop, which has none and says so; a phone puts its own in place.</summary>
public class AppleSignIn
{
    /// <param name="onAnswer">Gets an error text, or an empty one and the player; on the main thread.</param>
    public virtual void Login(Action<string, AppleUser?> onAnswer) => MainThread.Post(() => onAnswer("not available on this platform", null));
}

/// <summary>Signs players in by the platform's service, and remembers the name and e-mail that it tells only once.</summary>
public sealed class AppleComponent
{
    private const string NAME_KEY = "Apple_Name";
    private const string EMAIL_KEY = "Apple_Email";

    private static readonly Singleton<AppleComponent> _instance = new(() => new AppleComponent());

    private string _email = "";

    public static AppleComponent Instance => _instance.Value;

    public AppleSignIn Service { get; set; } = new();

    public string appleToken { get; private set; } = "";

    public string DisplayName { get; private set; } = "";

    public string Email => _email == "" ? DisplayName : _email;

    public bool IsLogin { get; private set; }

    /// <summary>False when the player gave up or was refused.</summary>
    public Task<bool> Login()
    {
        var end = new TaskCompletionSource<bool>();
        Service.Login((error, user) => end.SetResult(error == "" && keep(user!)));
        return end.Task;
    }

    private bool keep(AppleUser user)
    {
        DisplayName = remembered(NAME_KEY, user.DisplayName);
        _email = remembered(EMAIL_KEY, user.Email);
        appleToken = user.IdentityToken;
        IsLogin = true;
        Log.Info("signed in with Apple");
        return true;
    }

    private static string remembered(string key, string text)
    {
        if (text != "") Preferences.Set(key, text);
        return Preferences.GetText(key);
    }
}
