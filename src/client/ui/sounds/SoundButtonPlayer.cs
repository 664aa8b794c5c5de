using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Kinds of buttons that sound alike: none, the common one, of the play, tabs, deletion.</summary>
public enum ESoundType
{
    无,
    通用按钮点击音,
    玩法按钮音效,
    页签切换音,
    删除音,
}

/// <summary>Gives a button a sound of its own in place of the usual click; no template of the game uses it.</summary>
public sealed class SoundButtonPlayer : Component
{
    public ESoundType btnType { get; set; } = ESoundType.通用按钮点击音;

    /// <summary>Played while the button is greyed out; 0 for the same as always.</summary>
    public uint disableId { get; set; }

    /// <summary>Sounds to choose from by chance, in place of the type's.</summary>
    public List<uint> ids { get; set; } = [];

    public void onSoundPlay()
    {
        if (disableId != 0 && UIGray.isGray(Object.Get<Image>())) SoundEvents.play(disableId);
        else if (ids.Count > 0) SoundEvents.playOneOf(ids);
        else if (btnType != ESoundType.无) SoundEvents.play(btnType);
    }
}
