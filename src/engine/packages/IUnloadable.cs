namespace Orveline.Engine;

/// <summary>
/// An asset that holds more than .NET memory, on the graphics card or the sound device. Giving it back
/// is always harmless: whoever uses the asset again brings it back.
/// </summary>
public interface IUnloadable
{
    void Unload();
}
