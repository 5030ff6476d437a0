#include "game/hub/FieldPush.h"

static std::vector<const FieldPush*>& Registered() {
    static std::vector<const FieldPush*> all;
    return all;
}

FieldPush::FieldPush(const Protocol* command, OnSuccess handler) : command(command), onSuccess(handler) {
    Registered().push_back(this);
}
FieldPush::FieldPush(const Protocol* command, OnResult handler) : command(command), onResult(handler) {
    Registered().push_back(this);
}
const std::vector<const FieldPush*>& FieldPush::All() { return Registered(); }
