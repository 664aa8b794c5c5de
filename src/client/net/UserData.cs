using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The account of the player at this machine. Its stored part is read when it is first asked for, and
/// written at once.
/// </summary>
[ScriptVisible]
public class UserData
{
    private const string NoId = "0";

    private string _UId = NoId;
    private string _Account = "";
    private string _Password = "";
    private string _UUId = "";
    private string? _uid;
    private Action? _whenKnown;

    /// <summary>The id of the last player, kept over restarts.</summary>
    public string id
    {
        get => _UId == NoId ? _UId = Preferences.GetText("playerUid") : _UId;
        set => Preferences.Set("playerUid", _UId = value);
    }

    public string account
    {
        get => _Account == "" ? _Account = Preferences.GetText("userName") : _Account;
        set => Preferences.Set("userName", _Account = value);
    }

    public string password
    {
        get => _Password == "" ? _Password = ProtectedText.Unprotect(Preferences.GetText("passWord")) : _Password;
        set => Preferences.Set("passWord", ProtectedText.Protect(_Password = value));
    }

    /// <summary>Tells this installation from others; fixed at its first use.</summary>
    public string uuId
    {
        get
        {
            if (_UUId == "") _UUId = Preferences.GetText("uuid");
            if (_UUId == "") Preferences.Set("uuid", _UUId = Device.Current.Id);
            return _UUId;
        }
    }

    /// <summary>The player's id on the server and in a match; none before the login.</summary>
    public string? uid
    {
        get => _uid;
        set
        {
            _uid = value;
            _whenKnown?.Invoke();
            _whenKnown = null;
        }
    }

    /// <summary>The account that the player has typed in, stored or not.</summary>
    [ScriptHidden]
    public string? typedAccount { get; set; }

    public uint nBoardID { get; set; }

    public string? nBoardResID { get; set; }

    /// <summary>The kind of match that is being entered.</summary>
    public uint matchType { get; set; }

    /// <summary>-1 until it is known.</summary>
    public int age { get; set; } = -1;

    /// <summary>This login has created the account.</summary>
    public bool regist { get; set; }

    /// <summary>Calls back when the player's id is there: the server tells it a moment after the login.</summary>
    [ScriptHidden]
    public void whenKnown(Action callBack)
    {
        if (_uid == null) _whenKnown = callBack;
        else callBack();
    }
}
