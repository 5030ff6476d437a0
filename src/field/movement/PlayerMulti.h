#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class ByteArray;

/// A character's link to the others in the room.
class PlayerMulti : public Component {
public:
    void OnReceivePacket(ByteArray& bytes, float serverTime) { PENDING("other players' steps"); }
};
