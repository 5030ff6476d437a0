/*
 * The binary and keyed formats of the network layer are compared byte by byte or value by value.
 * Objects are dumped, mapped to records and read with defaults, movement packets are written and
 * read back, and latency is averaged. A recurring distinction is that an absent value gives a
 * default, while a value of the wrong type or a truncated one throws. Byte arrays carry a read
 * Position that each read advances, so the order of reads matters.
 */
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "ground/core/util/CustomUtilsGSObject.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/GSByteArrayHelper.h"
#include "ground/net/wire/GSCustom.h"
#include "ground/net/wire/GSObjectUtil.h"
#include "ground/net/wire/LatencyTracker.h"
#include "ground/net/wire/MovementPacket.h"
#include "ground/net/wire/RecordMapping.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gmock/gmock.h>

using Bytes = std::vector<uint8_t>;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class WireTest : public testing::Test {
protected:
    Engine engine;
};

TEST_F(WireTest, DumpShowsEachValueWithTypeAndDepth) {
    auto inner = std::make_shared<GSObject>();
    inner->PutByteArray("b", std::make_shared<ByteArray>(Bytes{0, 255}));
    // The position is moved on purpose: the dump must still show both bytes, and it leaves the
    // position at 0.
    inner->GetByteArray("b")->Position = 1;
    auto array = std::make_shared<GSArray>();
    array->AddBool(true);
    array->AddGSObject(inner);
    auto object = std::make_shared<GSObject>();
    object->PutInt("1", 5);
    object->PutIntArray("2", {7, 8});
    // Neither the value with an empty key nor the one without content appears in the dump.
    object->PutInt("", 1);
    object->Put("none", {});
    object->PutGSArray("3", array);
    EXPECT_EQ(CustomUtils::GetGSObjectString(object),
              "\n(INT) 1: 5\n(INT_ARRAY) 2:\n\t7\n\t8\n(GS_ARRAY) 3:\n\t(BOOL) 0: True\n\t(GS_OBJECT) 1:\n"
              "\t\t(BYTE_ARRAY) b:\n\t\t\t0\n\t\t\t255\n");
    EXPECT_EQ(inner->GetByteArray("b")->Position, 0u);
    EXPECT_EQ(CustomUtils::GetGSObjectString(std::make_shared<GSObject>()), "\n");
    EXPECT_EQ(CustomUtils::GetObject(object, "9"), nullptr);
    EXPECT_TRUE(CustomUtils::GetObject(object, "1")->Is<int32_t>());
}

TEST_F(WireTest, LoginRefusalContainsItsCodeAndTexts) {
    ExpectError("static field: ResultCode");
    // Code 2 is the one that makes the number in the message count, so the same text with code 1
    // is a plain FAIL. The texts after the first comma are returned either way, and a trailing
    // comma adds an empty one.
    const struct {
        int16_t code;
        const char* message;
        ResultCode::RowName result;
        std::vector<std::string> texts;
    } cases[] = {
        {2, "12,a,b", ResultCode::NOT_ENOUGHT_GOLD, {"a", "b"}},
        {1, "12,a,b", ResultCode::FAIL, {"a", "b"}},
        {2, "x12,a,", ResultCode::FAIL, {"a", ""}},
        {2, "268,a", ResultCode::FAIL, {"a"}}, // must not wrap around to 12
        {2, "16", ResultCode::FAIL, {}},       // there is no such code
        {2, "", ResultCode::FAIL, {}},
    };
    for (const auto& each : cases) {
        ServerEvent evt;
        evt.Params.PutShort("errorCode", each.code);
        evt.Params.PutString("errorMessage", each.message);
        const auto [result, texts] = GSCustom::GetLoginResultCode(evt);
        EXPECT_EQ(result, each.result) << each.message;
        EXPECT_EQ(texts, each.texts) << each.message;
    }
    // An event without parameters is a refusal too, not a success.
    EXPECT_EQ(GSCustom::GetLoginResultCode({}).first, ResultCode::FAIL);
}

TEST_F(WireTest, EventParametersHaveDefaultsAndKeepTheirType) {
    ExpectError("static field: Protocol");
    ExpectError("Unknown Protocol");
    ExpectError("static field: ResultCode");
    ServerEvent evt;
    EXPECT_EQ(GSCustom::GetString(evt, "cmd"), "");
    EXPECT_FALSE(GSCustom::GetValue<bool>(evt, "success"));
    EXPECT_EQ(GSCustom::GetReceiveData(evt)->Size(), 0u);
    EXPECT_EQ(GSCustom::GetReceiveProtocol(evt), nullptr);
    EXPECT_EQ(GSCustom::GetDisconnectionReason(evt), eClientDisconnectionReason::NONE);
    evt.Params.PutString("reason", "Kick");
    // Reasons are compared with regard to case, so "Kick" is not recognised.
    EXPECT_EQ(GSCustom::GetDisconnectionReason(evt), eClientDisconnectionReason::NONE);
    evt.Params.PutString("reason", "kick");
    EXPECT_EQ(GSCustom::GetDisconnectionReason(evt), eClientDisconnectionReason::KICK);
    evt.Params.PutString("cmd", "16");
    EXPECT_EQ(GSCustom::GetReceiveProtocol(evt), Protocol::JOIN_GAME_MAP);
    // The parameter exists but is a string, so this throws, unlike the absent "success" above,
    // which reads as false.
    EXPECT_THROW(GSCustom::GetValue<bool>(evt, "cmd"), TypeError);

    auto reply = std::make_shared<GSObject>();
    // A reply without a code means success, but a code of 0 means failure. An unknown code such as
    // 16 gives null, so callers must be ready for that.
    EXPECT_EQ(GSCustom::GetResultCode(reply), ResultCode::SUCCESS);
    reply->PutByte("0", 0);
    EXPECT_EQ(GSCustom::GetResultCode(reply), ResultCode::FAIL);
    reply->PutByte("0", 16);
    EXPECT_EQ(GSCustom::GetResultCode(reply), nullptr);
}

TEST_F(WireTest, AbsentValuesReadAsDefaults) {
    EXPECT_EQ(GSObjectUtil::GetString(nullptr, "1"), "");
    EXPECT_EQ(GSObjectUtil::GetInt(nullptr, "1"), 0);
    auto object = std::make_shared<GSObject>();
    object->PutByte("1", 3);
    EXPECT_EQ(GSObjectUtil::GetByte(object, "1"), 3);
    EXPECT_EQ(GSObjectUtil::GetLong(object, "2"), 0);
    // A stored byte is not widened to an integer: the getter must match the type that was put.
    EXPECT_THROW(GSObjectUtil::GetInt(object, "1"), TypeError);
}

// The order in NameFields is the layout of the record. The bool sits in the middle to show that
// leaving it out does not leave a gap.
struct Sample {
    int number = 0;
    bool skipped = false;
    std::string text;
    void NameFields(Fields& f) {
        f("number", number);
        f("skipped", skipped);
        f("text", text);
    }
};

TEST_F(WireTest, RecordIsMappedByPositionNameAndBytes) {
    Sample sample{1, true, "ab"};
    const auto object = GSObjectUtil::setObjectDataToGSObject(sample, std::make_shared<GSObject>());
    // The bool is not written, and it takes no position either, so the text has key "2" and not
    // "3".
    EXPECT_EQ(object->Size(), 2u);
    EXPECT_EQ(object->GetString("2"), "ab");
    Sample read;
    GSObjectUtil::setGSObjectToObjectData(object, &read);
    EXPECT_EQ(read.text, "ab");
    // The keys are positions, so looking the fields up by name fails.
    EXPECT_THROW(GSObjectUtil::setGSObjectToObjectDataName(object, &read), std::runtime_error);

    const auto bytes = GSObjectUtil::getObjectToByteArray(&sample, std::make_shared<ByteArray>());
    // Records are little-endian: the number in four bytes, then the length of the text in four
    // bytes and its characters. The bool is absent here too.
    EXPECT_THAT(bytes->Bytes, ElementsAre(1, 0, 0, 0, 2, 0, 0, 0, 'a', 'b'));
    read = {};
    EXPECT_EQ(GSObjectUtil::getByteArrayToObject(bytes, &read)->text, "ab");
    // The length still says 2 with one character left, so the read throws instead of returning a
    // shorter text.
    bytes->Bytes.pop_back();
    EXPECT_THROW(GSObjectUtil::getByteArrayToObject(bytes, &read), std::runtime_error);

    // The first four bytes are the count, here 2, followed by the values 1 and -1. A count with no
    // values behind it throws.
    EXPECT_THAT(GSObjectUtil::getObject<int16_t>(ByteArray({2, 0, 0, 0, 1, 0, 255, 255})), ElementsAre(1, -1));
    EXPECT_THROW(GSObjectUtil::getObject<int16_t>(ByteArray({255, 255, 255, 255})), OutOfRangeError);
}

TEST_F(WireTest, TryGetReadsOnlyCompleteValues) {
    ByteArray array({0, 0, 1});
    int value = -1, shorts = 0;
    const auto take = [&](auto read) { value = static_cast<int>(read); };
    GSHelper::GSByteArrayHelper::TryGet<int32_t>(array, take, [&] { shorts++; });
    // An integer needs four bytes and there are three, so the failure callback runs and the
    // position stays at 0 for the next read.
    EXPECT_EQ(std::tuple(value, shorts, array.Position), std::tuple(-1, 1, 0u));
    GSHelper::GSByteArrayHelper::TryGet<bool>(array, take);
    // The bool has taken the first byte, so 0 and 1 are left, which is 1 in big-endian order.
    GSHelper::GSByteArrayHelper::TryGet<int16_t>(array, take);
    EXPECT_EQ(value, 1);
}

TEST_F(WireTest, MovementRecordHasTheExpectedBytes) {
    using enum MovementPacketType;
    ByteArray message;
    // This number stands before the packet to show that appending keeps what is already there.
    message.WriteInt(1000);
    MovementPacket(HorizontalMove, HORIZONTALINPUT::RIGHT, VERTICALINPUT::NONE, false, 12.5f, 5.25f, 1)
        .AppendToByteArray(message);
    // Positions are sent in hundredths with y negated: 12.5 becomes 1250, or 0x4E2, and 5.25
    // becomes -525. In 0x22 the bit 0x20 is facing right and 0x02 is the right input; the jump
    // below adds 0x10.
    EXPECT_THAT(message.Bytes, ElementsAre(0, 0, 3, 0xE8, 1, 0x22, 0, 0, 4, 0xE2, 0xFF, 0xFF, 0xFD, 0xF3));

    MovementPacket jump(JumpUp, HORIZONTALINPUT::NONE, VERTICALINPUT::NONE, true, 12.5f, 5.25f, 1);
    jump.SetValuesJumpFallStartPosion(12, 4);
    const auto bytes = jump.GetByteArray();
    // GetByteArray gives just the ten basic bytes, so the start position must be appended
    // separately: 1200 and -400.
    jump.AppendJumpFallStartPosToByteArray(*bytes);
    EXPECT_THAT(bytes->Bytes,
                ElementsAre(5, 0x30, 0, 0, 4, 0xE2, 0xFF, 0xFF, 0xFD, 0xF3, 0, 0, 4, 0xB0, 0xFF, 0xFF, 0xFE, 0x70));

    // Reading starts behind the four bytes of the leading number.
    message.Position = 4;
    const MovementPacket read(message);
    EXPECT_EQ(std::tuple(read.packetType, read.hInput, read.posx, read.posy, read.facingRight),
              std::tuple(HorizontalMove, HORIZONTALINPUT::RIGHT, 1250, -525, true));

    // The flags 15 set all four directions at once, and right and up win. The first packet uses up
    // the ten bytes, so a second read from the same array throws.
    ByteArray both({0, 15, 0, 0, 0, 0, 0, 0, 0, 0});
    const MovementPacket contrary(both);
    EXPECT_EQ(contrary.hInput, HORIZONTALINPUT::RIGHT);
    EXPECT_EQ(contrary.vInput, VERTICALINPUT::UP);
    EXPECT_THROW(MovementPacket{both}, OutOfRangeError);

    // This constructor takes wire units: 1250.9 loses its fraction but is not multiplied, and -525
    // keeps its sign.
    EXPECT_EQ(MovementPacket(7, 1250.9f, -525, false, eAttackProtocolType::PETSKILL, 2).ToString(),
              "MovementPacketType:Attack\nHorizontalInput:NONE\nVerticalInput:NONE\nJumpInput:False\n"
              "FacingDirection:Left\nPos:1250, -525\nSkill:7\nAttackType:PETSKILL\nSkillIndex:2\nTime:0");

    MovementPacket cut;
    // The fraction is cut towards zero: -0.019 becomes -1.9 and then -1.
    cut.SetPosition(-0.019f, 0.5f);
    EXPECT_EQ(std::pair(cut.posx, cut.posy), std::pair(-1, -50));
}

TEST_F(WireTest, LatencyFollowsTheLatestSamples) {
    Clock::Hold();
    LatencyTracker tracker;
    EXPECT_EQ(tracker.GetLatency("a"), 0);
    EXPECT_FALSE(tracker.HasNode("a"));
    tracker.Accumulate("a", 1000);
    // Enough samples follow to push the 1000 out, otherwise the average would be above 10.
    for (int i = 0; i < 120; i++) tracker.Accumulate("a", 10);
    EXPECT_EQ(tracker.GetLatency("a"), 10); // the first sample no longer counts

    for (const float sample : {1.0f, 2.0f, 3.0f, 4.0f}) tracker.Accumulate("b", sample);
    Clock::Advance(300);
    EXPECT_EQ(tracker.GetLatency("b"), 2.5f);
    Clock::Advance(1);
    // All four earlier samples are equally old by now, yet just 1 and 2 are dropped: (3 + 4 + 8) /
    // 3 = 5.
    tracker.Accumulate("b", 8);
    EXPECT_EQ(tracker.GetLatency("b"), 5); // the average of 3, 4 and 8
    // Resetting clears the samples but keeps the node, so HasNode does not tell whether there is a
    // measurement.
    tracker.Reset("b");
    EXPECT_EQ(tracker.GetLatency("b"), 0);
    EXPECT_TRUE(tracker.HasNode("b"));
}

} // namespace
