#include "ground/net/wire/MovementPacket.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Numbers.h"

MovementPacket::MovementPacket(MovementPacketType type, HORIZONTALINPUT h, VERTICALINPUT v, bool jump, float x, float y,
                               int facing) {
    SetValues(type, h, v, jump, x, y, facing);
}

MovementPacket::MovementPacket(int skillID, float x, float y, bool facingRight, eAttackProtocolType attackType,
                               int skillIndex)
    : packetType(MovementPacketType::Attack), posx(ToInt(x)), posy(ToInt(y)), facingRight(facingRight),
      skillID(skillID), skillIndex(skillIndex), attackType(attackType) {}

MovementPacket::MovementPacket(ByteArray& array) {
    if (array.BytesAvailable() < 10) throw OutOfRangeError("A movement record has 10 bytes");
    packetType = static_cast<MovementPacketType>(array.ReadByte());
    const uint8_t bits = array.ReadByte();
    leftInput = bits & 1;
    rightInput = bits & 2;
    upInput = bits & 4;
    downInput = bits & 8;
    jumpInput = bits & 16;
    facingRight = bits & 32;
    hInput = rightInput ? HORIZONTALINPUT::RIGHT : leftInput ? HORIZONTALINPUT::LEFT : HORIZONTALINPUT::NONE;
    vInput = upInput ? VERTICALINPUT::UP : downInput ? VERTICALINPUT::DOWN : VERTICALINPUT::NONE;
    posx = array.ReadInt();
    posy = array.ReadInt();
}

static ByteArray& FromStart(ByteArray& array) {
    array.Position = 0;
    return array;
}
MovementPacket::MovementPacket(const GSObject& obj) : MovementPacket(FromStart(*obj.GetByteArray("1"))) {}

void MovementPacket::SetValues(MovementPacketType type, HORIZONTALINPUT h, VERTICALINPUT v, bool jump, float x, float y,
                               int facing) {
    packetType = type;
    hInput = h;
    vInput = v;
    jumpInput = jump;
    leftInput = h == HORIZONTALINPUT::LEFT;
    rightInput = h == HORIZONTALINPUT::RIGHT;
    upInput = v == VERTICALINPUT::UP;
    downInput = v == VERTICALINPUT::DOWN;
    facingRight = facing == 1;
    SetPosition(x, y);
}

void MovementPacket::SetPosition(float x, float y) {
    posx = ToInt(x * 100);
    posy = ToInt(y * -100);
}
void MovementPacket::SetValuesJumpFallStartPosion(float x, float y) {
    jumpFallStartPosX = ToInt(x * 100);
    jumpFallStartPosY = ToInt(y * -100);
}

void MovementPacket::AppendToByteArray(ByteArray& array) const {
    array.WriteByte(static_cast<uint8_t>(packetType));
    array.WriteByte(static_cast<uint8_t>(leftInput | rightInput << 1 | upInput << 2 | downInput << 3 | jumpInput << 4 |
                                         facingRight << 5));
    array.WriteInt(posx);
    array.WriteInt(posy);
}
void MovementPacket::AppendJumpFallStartPosToByteArray(ByteArray& array) const {
    array.WriteInt(jumpFallStartPosX);
    array.WriteInt(jumpFallStartPosY);
}
std::shared_ptr<ByteArray> MovementPacket::GetByteArray() const {
    auto array = std::make_shared<ByteArray>();
    AppendToByteArray(*array);
    return array;
}

std::string MovementPacket::ToString() const {
    std::string text = "MovementPacketType:" + TextOf(packetType);
    text += std::string("\nHorizontalInput:") + (leftInput ? "LEFT" : rightInput ? "RIGHT" : "NONE");
    text += std::string("\nVerticalInput:") + (upInput ? "UP" : downInput ? "DOWN" : "NONE");
    text += "\nJumpInput:" + TextOf(jumpInput);
    text += std::string("\nFacingDirection:") + (facingRight ? "Right" : "Left");
    text += "\nPos:" + TextOf(posx) + ", " + TextOf(posy);
    if (packetType == MovementPacketType::Attack)
        text += Format("\nSkill:{0}\nAttackType:{1}\nSkillIndex:{2}", skillID, attackType, skillIndex);
    return text + "\nTime:" + TextOf(Clock::UnscaledTime());
}
