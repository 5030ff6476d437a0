#pragma once
#include "core/EnumBaseType.h"
#include "net/ProtocolTable.h"

enum class eProtocolType : int {
    NONE = 0,
    ReqRes = 1,   // a request with one reply; input is masked while it waits
    ReqRes_N = 2, // the same without the mask
    ReqOnly = 3,
    ResOnly = 4, // a push
    Client = 5,  // a step of the client's own, never on the wire
};

/// What happens to a reply while a map loads or an ordered reply is awaited: LOW is dropped, the others are parked.
enum class ePriorityLevel : int { LOW = 0, MID = 1, HIGH = 2 };

/// A command of the game server.
struct Protocol : EnumBaseTypeDic<Protocol, std::string_view, int> {
    eProtocolType type;
    ePriorityLevel priorityLevel;
    bool showUserMsg;
    bool CanChainRequesting;
    bool IsServerChange;

    using enum eProtocolType;
    using enum ePriorityLevel;
    ENUM_ROWS(Protocol, PROTOCOLS)

    int msgID() const { return Value; }
    static const Protocol* GetByKey(std::string_view key) { return GetBaseByKey(key); }
};
