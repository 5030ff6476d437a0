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
    ReqRes = 1,   // a request with one reply; input is blocked until it comes
    ReqRes_N = 2, // a request with one reply; input isn't blocked
    ReqOnly = 3,
    ResOnly = 4, // a push: the server sends it without a request
    Client = 5,  // a step inside the client, never sent
};

/// What happens to a reply that arrives while a map loads, or while another reply must be handled first.
enum class ePriorityLevel : int {
    LOW = 0,  // it is dropped
    MID = 1,  // it is held back
    HIGH = 2, // it is held back, and handled before the others
    STEP = 3, // held back, but only the last one of each character
};

/// A command of the game server, with its handlers and waiting requests. Use it on the main thread only.
///     guard.Ask(Protocol::FRIEND_LIST, payload, {}, [this](const auto& answer) { ... }); // a request (RequestGuard.h)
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

    /// Called with a reply: whether its code is SUCCESS, its body, and its code, which is null if unknown. Not called
    /// for a reply with the code FAIL.
    using OnGSEvent =
        std::function<void(bool isSuccess, const std::shared_ptr<GSObject>& gsObject, const ResultCode* rCode)>;
    using GSEvent = Signal<bool, const std::shared_ptr<GSObject>&, const ResultCode*>;

    // Permanent handlers, which also get pushes. They work like Signal::Add and Remove.
    template <class... Handler>
    auto AddEvent(Handler... handler) const { return State().baseEvent.Add(handler...); }
    template <class... Handler>
    void RemoveEvent(Handler... handler) const { State().baseEvent.Remove(handler...); }

    /// Sends a request. Each reply goes to the callback that has waited longest. Returns false if the request wasn't
    /// sent; the callback is never called then.
    bool Send(const std::shared_ptr<GSObject>& payload, OnGSEvent callback = {}) const;
    bool Send(OnGSEvent callback = {}) const { return Send(std::make_shared<GSObject>(), std::move(callback)); }
    /// Sends a request and returns a promise, for files that include net/Response.h. Any reply except FAIL resolves it;
    /// if the request can't be sent, it is rejected with CannotRequestException. The serializer converts the Response
    /// to the type that the caller needs.
    Promise<Response> Request(const std::shared_ptr<GSObject>& payload = {}) const;
    template <class Serializer>
    auto Request(const std::shared_ptr<GSObject>& payload, Serializer serializer) const;
    /// Whether a request is waiting for its reply.
    bool IsRequesting() const;
    bool isShowLog() const; // whether a development log may list successful replies

    // For the connection.
    void Receive(const std::shared_ptr<GSObject>& reply, const ResultCode* rCode) const;
    void ProcessResultCode(const ResultCode* rCode) const;
    void ShowMsg(const ResultCode* rCode) const;
    /// Ends a request whose reply must no longer be handled: its callback gets a failure without a code.
    void Drop(const std::shared_ptr<GSObject>& reply) const;
    /// The oldest payload that hasn't been sent yet; null if there is none.
    std::shared_ptr<GSObject> OldestPayload() const;
    std::shared_ptr<GSObject> DequeuePayload() const;
    void CountRequest() const { State().m_nRequestingCount++; }
    /// Drops all requests, payloads and callbacks, but keeps the permanent handlers.
    static void Reset();
    static Signal<>& onReset(); // raised after Reset

    /// How many callbacks of requests that block input (ReqRes) still wait for a reply.
    static int ResponseProtocolCount();
    static void SetResponseProtocolCount(int count); // a negative count counts as 0 and raises no event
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
