#pragma once
#include "engine/Signal.h"
#include "engine/net/GSObject.h"
#include "ground/core/EnumBaseType.h"
#include "ground/net/ProtocolTable.h"
#include "ground/net/ResultCode.h"

#include <deque>

template <class T>
class Promise;
struct Response;

enum class eProtocolType : int {
    NONE = 0,
    ReqRes = 1,   // a request with one reply; input is masked while it waits
    ReqRes_N = 2, // the same without the mask
    ReqOnly = 3,
    ResOnly = 4, // a push
    Client = 5,  // a step of the client's own, never on the wire
};

/// What happens to a reply while a map loads or an ordered reply is awaited.
enum class ePriorityLevel : int {
    LOW = 0,  // it is dropped
    MID = 1,  // it waits
    HIGH = 2, // it waits, and is heard before the others
    STEP = 3, // of each walker only the last one waits
};

/// A command of the game server, and everything that waits for it. For the main thread.
///     guard.Ask(Protocol::FRIEND_LIST, payload, [this](const auto& reply) { ... }); // a request (RequestGuard.h)
///     Protocol::RESULT_FRIEND_PROC_RESPONSE->AddEvent(this, &FriendManager::OnFriendAnswered); // every reply and push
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

    /// Hears of a reply: whether its code is SUCCESS, its body, its code; null for one that isn't known. A reply with
    /// the code FAIL reaches nobody.
    using OnGSEvent =
        std::function<void(bool isSuccess, const std::shared_ptr<GSObject>& gsObject, const ResultCode* rCode)>;
    using GSEvent = Signal<bool, const std::shared_ptr<GSObject>&, const ResultCode*>;

    // Persistent handlers, which also hear pushes: as Signal::Add and Remove.
    template <class... Handler>
    auto AddEvent(Handler... handler) const { return State().baseEvent.Add(handler...); }
    template <class... Handler>
    void RemoveEvent(Handler... handler) const { State().baseEvent.Remove(handler...); }

    /// Sends a request; the callback gets the next reply that no earlier callback waits for. False: it was refused, and
    /// nothing is kept.
    bool Send(const std::shared_ptr<GSObject>& payload, OnGSEvent callback = {}) const;
    bool Send(OnGSEvent callback = {}) const { return Send(std::make_shared<GSObject>(), std::move(callback)); }
    /// The same as a promise, for those who include net/Response.h. Any code but FAIL resolves it; a refusal rejects it
    /// with CannotRequestException. The serializer turns the Response into what the caller wants.
    Promise<Response> Request(const std::shared_ptr<GSObject>& payload = {}) const;
    template <class Serializer>
    auto Request(const std::shared_ptr<GSObject>& payload, Serializer serializer) const;
    /// Whether a request waits for its reply.
    bool IsRequesting() const;
    bool isShowLog() const; // whether successful replies may be listed in a development log

    // For the connection.
    void Receive(const std::shared_ptr<GSObject>& reply, const ResultCode* rCode) const;
    void ProcessResultCode(const ResultCode* rCode) const;
    void ShowMsg(const ResultCode* rCode) const;
    /// A reply that nobody may act on any more: its callback hears of a failure without a code.
    void Drop(const std::shared_ptr<GSObject>& reply) const;
    /// The oldest payload that waits to be sent; null if none does.
    std::shared_ptr<GSObject> OldestPayload() const;
    std::shared_ptr<GSObject> DequeuePayload() const;
    void CountRequest() const { State().m_nRequestingCount++; }
    /// Forgets every request, payload and callback; the persistent handlers stay.
    static void Reset();
    static Signal<>& onReset(); // after that

    /// How many callbacks of masked requests still wait.
    static int ResponseProtocolCount();
    static void SetResponseProtocolCount(int count); // a negative one counts as 0, and tells nobody
    static Signal<int>& onResponseProtocolCountChanged();

private:
    struct Waiting {
        GSEvent baseEvent;
        std::deque<OnGSEvent> eventQueue;
        std::deque<std::shared_ptr<GSObject>> SendGSObjectQueue;
        int m_nRequestingCount = 0;
    };
    Waiting& State() const;
    void Settle(const std::shared_ptr<GSObject>& reply, const ResultCode* rCode) const;
};
