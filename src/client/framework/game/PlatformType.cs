namespace Orveline.Client;

/// <summary>The channel that the client was built for, by the number that the channel's SDK gives.</summary>
public enum PlatformType
{
    NONE = 0,
    TOLVEN = 1,
    GOOGLE = 4,
    IOS = 5,
    CHANNEL_TAPTAP = 8,
    CHANNEL_ALI = 9,
    CHANNEL_360 = 12,
    CHANNEL_BAI_DU = 14,
    CHANNEL_XIAO_MI = 15,
    CHANNEL_VIVO = 17,
    CHANNEL_OPPO = 23,
    CHANNEL_HUAWEI = 24,
    CHANNEL_4399 = 27,
    CHANNEL_LENOVO = 29,
    CHANNEL_YSDK = 32,
    TOU_TIAO = 66,
    CHANNEL_FLYME = 70,
    CHANNEL_BILBIL = 114,
    CHANNEL_NUBIA = 200,
    CHANNEL_LEI_DIAN = 1003,
    KUAI_SHOU = 1022,
    CHANNEL_MUMU = 1050,
    CHANNEL_SHARK = 1576,
    CHANNEL_HAO_YOU = 2258,
}
