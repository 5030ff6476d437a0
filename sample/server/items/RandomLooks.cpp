#include "sample/server/account/ItemUses.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Fighter.h"

static constexpr uint8_t Hair = 1, Face = 2;
static constexpr int Hairs = 7, Faces = 5; // models are numbered from 0

namespace {
/// The random look, until the player accepts or rejects it.
struct Draw {
    uint8_t kind = 0, number = 0;
};
} // namespace

static void DrawOther(User& user, uint8_t kind, int choices, uint8_t current, GSObject& reply) {
    Draw& draw = PlayedBy(user).Of<Draw>();
    draw.kind = kind;
    draw.number = static_cast<uint8_t>((current + Roll(Room::Of(user), 1, choices - 1)) % choices);
    reply.PutInt("7", draw.number);
}

ITEM_USE(RAND_HAIR_ITEM) { DrawOther(user, Hair, Hairs, PlayedBy(user).hair, reply); }
ITEM_USE(RAND_FACE_ITEM) { DrawOther(user, Face, Faces, PlayedBy(user).face, reply); }

ON_FIELD(Join, RemindOfTheDraw) {
    const Draw& draw = PlayedBy(user).Of<Draw>();
    if (draw.kind) message.PutShort("rhf", static_cast<int16_t>(10000 * draw.kind + draw.number));
}

COMMAND(REQUEST_CONFIRM_HAIR_FACE) {
    OwnedCharacter& character = PlayedBy(user);
    const Draw draw = character.Of<Draw>();
    const uint8_t taken = request.GetByte("2");
    if (draw.kind == 0 || request.GetByte("1") != draw.number) throw Refused{ResultCode::NOT_VALUE};
    if (taken != 0 && taken != draw.kind) throw Refused{ResultCode::NOT_VALUE};
    character.Of<Draw>() = {};
    reply.PutInt("1", character.cid);
    reply.PutByte("2", draw.number);
    reply.PutByte("3", taken);
    if (taken == 0) return;
    (taken == Hair ? character.hair : character.face) = draw.number;
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::REQUEST_CONFIRM_HAIR_FACE, Keys({{"1", character.cid}, {"2", draw.number}, {"3", taken}}),
                   &user);
}
