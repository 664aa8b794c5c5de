using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>A label that shows a text of the language table, and follows when the language changes.</summary>
[ScriptVisible]
public class TextMulti : RichText
{
    private bool _isRegistered;

    /// <summary>Id of the text; a label without one keeps what it is given.</summary>
    public string sId { get; set; } = "";

    // For the scripts.
    public bool sIsCheckId { get; set; } = true;

    public int id { get; set; }

    public void refresh()
    {
        if (sId != "") Content = LanguageManager.getStringBy(sId);
    }

    public void setTextBy(string id)
    {
        sId = id;
        show();
    }

    protected override void OnStart() => show();

    protected override void OnDestroyed() => LanguageManager.removeTextMulti(this);

    private void show()
    {
        if (sId == "") return;
        refresh();
        if (_isRegistered) return;
        _isRegistered = true;
        LanguageManager.addTextMultiToList(this);
    }
}
