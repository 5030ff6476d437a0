#include "ground/net/wire/AttackPosition.h"

#include "engine/Numbers.h"
#include "engine/net/GSObject.h"

static std::shared_ptr<ByteArray> Hundredths(float x, float y) {
    auto bytes = std::make_shared<ByteArray>();
    bytes->WriteInt(ToInt(x * 100));
    bytes->WriteInt(ToInt(y * 100));
    return bytes;
}

std::shared_ptr<ByteArray> AttackPosition::ClientInfo(float x, float y, bool isFacingRight) {
    auto bytes = Hundredths(x, y);
    bytes->WriteBool(isFacingRight);
    return bytes;
}

std::shared_ptr<ByteArray> AttackPosition::End(Vector2 position) { return Hundredths(position.x, -position.y); }
