#pragma once
#include "game/hub/MultiGameManager.h"
#include "ground/net/Protocol.h"

/*
Handles a message that the server pushes, with one function in a feature's own file. The hub registers all handlers for
their commands when it is created.

    FIELD_PUSH(RESULT_EXIT_FIELDMAP, OnResult_ExitFieldMap) { hub.RemoveExitUser(push->GetInt("1")); }

FIELD_PUSH is only called for successes, FIELD_RESULT also for failures (`isSuccess`, `code`). Exceptions from a handler
are logged and not passed on, so read the whole push before changing anything. To use a handler for a second command:

    static const FieldPush again(Protocol::REQUEST_DUNGEON_REVIVAL_PLAYER, OnResult_RevivalPlayer);
*/
#define FIELD_PUSH(command, name)                                                       \
    static void name(MultiGameManager&, const std::shared_ptr<GSObject>&);              \
    static const FieldPush push_##name(Protocol::command, name);                        \
    static void name([[maybe_unused]] MultiGameManager& hub, [[maybe_unused]] const std::shared_ptr<GSObject>& push)

#define FIELD_RESULT(command, name)                                                                   \
    static void name(MultiGameManager&, bool, const std::shared_ptr<GSObject>&, const ResultCode*);   \
    static const FieldPush push_##name(Protocol::command, name);                                      \
    static void name([[maybe_unused]] MultiGameManager& hub, [[maybe_unused]] bool isSuccess,         \
                     [[maybe_unused]] const std::shared_ptr<GSObject>& push, [[maybe_unused]] const ResultCode* code)

struct FieldPush {
    using OnSuccess = void (*)(MultiGameManager&, const std::shared_ptr<GSObject>&);
    using OnResult = void (*)(MultiGameManager&, bool, const std::shared_ptr<GSObject>&, const ResultCode*);
    FieldPush(const Protocol* command, OnSuccess handler);
    FieldPush(const Protocol* command, OnResult handler);

    const Protocol* command;
    OnSuccess onSuccess = nullptr;
    OnResult onResult = nullptr;

    static const std::vector<const FieldPush*>& All();
};
