namespace Orveline.Client;

/// <summary>Whom a health bar belongs to.</summary>
public enum BloodType
{
    Hero = 1,
    ChessPlayer = 2,
}

/// <summary>A health bar, of a hero or an avatar. What only heroes have does nothing on an avatar's.</summary>
public interface IBlood
{
    /// <summary>Binds the bar to whom it belongs, and shows it.</summary>
    void show();

    void hide();

    bool activeSelf();

    void updateSmallIcon(bool isShow = false)
    {
    }

    void updateFetter(bool isShow = false, uint mainRoleId = 0, uint[]? fetter = null)
    {
    }

    void updateEquip()
    {
    }

    void updateStar()
    {
    }

    void updateBlood()
    {
    }

    void updateHpMp();

    void updateLevel()
    {
    }

    void updateShield(int magicShield, int bloodShield)
    {
    }

    /// <summary>Gives the bar back.</summary>
    void recovery();
}
