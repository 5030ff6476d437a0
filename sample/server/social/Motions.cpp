#include "sample/server/field/Room.h"

/// The one who asked hears it as the reply, the others as a push.
static void TellAll(User& user, const Protocol* command, const std::vector<GSObject::Entry>& keys, GSObject& reply) {
    Room::Of(user).Tell(command, Keys(keys), &user);
    reply = GSObject(keys);
}

COMMAND(REQUEST_SNS_MOTION) {
    TellAll(user, Protocol::REQUEST_SNS_MOTION, {{"1", request.GetShort("1")}, {"c", PlayedBy(user).cid}}, reply);
}

COMMAND(REQUEST_DUO_SNS_MOTION) {
    const int caster = request.GetInt("2"), partner = PlayedBy(user).cid;
    if (caster == partner || !Room::Of(user).Member(caster)) throw Refused{ResultCode::NOT_EXISTS};
    TellAll(user, Protocol::REQUEST_DUO_SNS_MOTION, {{"1", request.GetShort("1")}, {"2", caster}, {"3", partner}},
            reply);
}
