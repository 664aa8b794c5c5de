using Google.Protobuf;
using Google.Protobuf.Reflection;
using Protobuf;

namespace Orveline.Protocol.Tests;

/// <summary>Server, scripts and client must agree on every byte: these are the bytes.</summary>
public class WireFormatTests
{
    public static TheoryData<IMessage, string> Messages => new()
    {
        { new Result { ErrorCode = -1 }, "08 FF FF FF FF FF FF FF FF FF 01" },
        { new BattleGroupInfo { Active = true }, "20 01" },
        {
            new BattleTriggerExecute_Res
            {
                RoleID = 3, TargetRoleList = { 4, 5 }, TriggerID = 9, Col = -1, Row = 2, TargetValueList = { -120, 300 },
            },
            "08 03 12 02 04 05 18 09 20 FF FF FF FF FF FF FF FF FF 01 28 02 " +
            "32 0C 88 FF FF FF FF FF FF FF FF 01 AC 02"
        },
        {
            new BattleEquipReconnect
            {
                ListEquip =
                {
                    new BattleEquipReconnect.Types.Equip
                    {
                        UserID = "u1",
                        ListUserEquip = { new BattleEquipReconnect.Types.UseEquip { RoleSvrID = 12, EquipSvrID = 300 } },
                    },
                },
            },
            "0A 0B 0A 02 75 31 1A 05 08 0C 10 AC 02"
        },
        { new BattleResultUnit { BettingGold = 1 }, "88 01 01" },
        // Declared as 6, 5, 4, sent as 4, 5, 6.
        { new UserInfo { Coupon = 3, Gold = 2, Silver = 1 }, "20 01 28 02 30 03" },
        { new RedDotPush { FunctionModel = FunctionModel.FunctionSeason, UserId = "u1" }, "08 A0 06 1A 02 75 31" },
        { new UpdateDuanWeiEffects { AddDuanExp = 1L << 32 }, "30 80 80 80 80 10" },
        // Nested messages are sent even when they are empty; an absent one is not.
        { new HistoryDataSimple { ListData = { new DataSimple { SelfData = new UserHistoryData() } } }, "0A 02 22 00" },
        { new RechargeInsertCountResponse { Products = { { "a", 1 } } }, "12 05 0A 01 61 10 01" },
        { new PlayEffectPos { CurrentPx = -0f, TargetPx = float.NaN }, "3D 00 00 C0 FF" },
    };

    [Theory]
    [MemberData(nameof(Messages))]
    public void MessagesTravelAsAgreed(IMessage message, string bytes)
    {
        Assert.Equal(bytes, Hex(message));
        Assert.Equal(bytes, Hex(Parse(message.Descriptor, bytes)));
    }

    /// <summary>What other writers may send, and what we make of it.</summary>
    public static TheoryData<MessageDescriptor, string, string, string> Variants => new()
    {
        // Lists in one block, one by one, or mixed.
        { QuestionList.Descriptor, "10 01 10 02 12 01 05", """{ "answes": [ 1, 2, 5 ] }""", "12 03 01 02 05" },
        // A field that we don't know is kept and sent on behind the known ones.
        { OpenItemData.Descriptor, "08 07 10 05 18 02", """{ "itemConfId": 7, "count": 2 }""", "08 07 18 02 10 05" },
        // So is a number that an enumeration doesn't name.
        { DressCurrentData.Descriptor, "08 63", """{ "dressType": 99 }""", "08 63" },
        // A nested message in two pieces is put together; of a repeated number the last one counts.
        { UpdateDuanWei_Effects.Descriptor, "12 02 08 05 12 02 10 07", """{ "heroExp": { "roundExp": 5, "winTimesExp": 7 } }""", "12 04 08 05 10 07" },
        { Receive_DuanWeiReward_Req.Descriptor, "08 01 08 00", "{ }", "" },
        // An entry without key and value.
        { RechargeInsertCountResponse.Descriptor, "12 00", """{ "products": { "": 0 } }""", "12 00" },
    };

    [Theory]
    [MemberData(nameof(Variants))]
    public void OtherWritersAreUnderstood(MessageDescriptor type, string received, string content, string sentOn)
    {
        var message = Parse(type, received);

        Assert.Equal(content, message.ToString());
        Assert.Equal(sentOn, Hex(message));
    }

    [Theory]
    [InlineData("08")]       // ends inside a field
    [InlineData("12 05 61")] // shorter than it says
    [InlineData("00 00")]    // what a request without content sends: no message
    public void BrokenBytesAreRefused(string bytes)
    {
        Assert.Throws<InvalidProtocolBufferException>(() => Parse(Result.Descriptor, bytes));
    }

    /// <summary>
    /// A schema's size changes with every name, number, type and place in it. Whoever changes one on purpose
    /// changes it for scripts and server too, and then here.
    /// </summary>
    [Theory]
    [InlineData(typeof(UserInfoReflection), 4139)]
    [InlineData(typeof(ItemReflection), 663)]
    [InlineData(typeof(DressReflection), 683)]
    [InlineData(typeof(RedDotReflection), 587)]
    [InlineData(typeof(NewPlayerGuideReflection), 166)]
    [InlineData(typeof(GmReflection), 101)]
    [InlineData(typeof(SeasonDataReflection), 1950)]
    [InlineData(typeof(DuanWeiReflection), 510)]
    [InlineData(typeof(BattleRaceReflection), 1092)]
    [InlineData(typeof(TaskReflection), 951)]
    [InlineData(typeof(AchievementReflection), 441)]
    [InlineData(typeof(ExploitReflection), 1348)]
    [InlineData(typeof(FriendsReflection), 2034)]
    public void SchemasAreTheAgreedOnes(Type schema, int size)
    {
        var descriptor = (FileDescriptor)schema.GetProperty("Descriptor")!.GetValue(null)!;

        Assert.Equal(size, descriptor.SerializedData.Length);
    }

    private static IMessage Parse(MessageDescriptor type, string bytes) =>
        type.Parser.ParseFrom(Convert.FromHexString(bytes.Replace(" ", "")));

    private static string Hex(IMessage message) =>
        BitConverter.ToString(message.ToByteArray()).Replace('-', ' ');
}
