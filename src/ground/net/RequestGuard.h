#pragma once
#include "engine/Ref.h"
#include "engine/net/GSObject.h"

#include <functional>
#include <memory>

struct Protocol;
struct ResultCode;
struct ATimerItem;

/// Sends requests to the server, one at a time. The guard opens again after any outcome, so the next request is always
/// possible. Make it a member of the window or manager that sends the requests.
///     guard.Ask(Protocol::BUY_ITEM, Keys({{"1", id}}),
///               [](const Record& reply) { TakeGains(reply, {.goods = "1"}); },       // the account
///               [this](const RequestGuard::Answer& answer) { if (answer) Refresh(); }); // the window
class RequestGuard : public Mortal {
public:
    enum class Outcome {
        Success,
        Refused, // the reply had an error code (but after FAIL the app restarts, and the outcome is Lost)
        NotSent, // there is no connection, or an earlier request or a change of map must be answered first
        Late,    // no reply in 30 seconds; if it still comes, toWindow is called again
        Lost,    // the connection was restarted, or the reply was dropped, malformed or had an unknown code
    };
    struct Answer {
        Outcome outcome;
        Record reply;                     // null if there was none
        const ResultCode* code = nullptr; // null if there was none or it is unknown
        explicit operator bool() const { return outcome == Outcome::Success; }
    };

    /// While another request is waiting, returns false and does nothing. `toAccount` gets every successful reply, even
    /// a late one or after the guard is destroyed, so don't capture the window in it. `toWindow` ends with the guard.
    bool Ask(const Protocol* command, const Record& payload, std::function<void(const Record& reply)> toAccount,
             std::function<void(const Answer&)> toWindow = {});
    bool IsOpen() const { return !pending; }

private:
    struct Request;
    void Open(std::shared_ptr<Request> request, const Answer& answer);
    std::shared_ptr<Request> pending;
};
