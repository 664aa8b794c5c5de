using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>
/// Opens a store and brings the camera to it, and back again. A click beside the interface tells what it hit; on anything but
/// the "low" objects it closes the store.
/// </summary>
public sealed class TestStoreAniMain : Component
{
    private const float Reach = 2000;

    private ClipPlayer cameraAnimation = null!;

    public SceneObject? button { get; set; }

    public TestStorePanel? storePanel { get; set; }

    public bool isOpen { get; private set; }

    protected override void OnStart()
    {
        cameraAnimation = Camera.Main!.Object.Get<ClipPlayer>()!;
        UIEventListener.Get(button)!.onClick = onCtrlClick;
    }

    protected override void OnFrame(float seconds)
    {
        if (!Input.PointerWentDown || EventSystem.IsPointerOverInterface) return;
        if (Physics.Raycast(Camera.Main!.ScreenToRay(Input.PointerPosition), Reach) is not { } hit) return;

        storePanel!.printHitName(hit.Object.Name);
        if (isOpen && !hit.Object.Name.Contains("low")) closeStore();
    }

    private void onCtrlClick(SceneObject clicked)
    {
        if (isOpen) closeStore();
        else openStore();
    }

    private void openStore()
    {
        isOpen = true;
        cameraAnimation.Play("StoreStart_Cam");
        storePanel!.open();
    }

    private void closeStore()
    {
        isOpen = false;
        cameraAnimation.Play("StoreEnd_Cam");
        storePanel!.close();
    }
}
