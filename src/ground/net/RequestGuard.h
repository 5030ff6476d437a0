#pragma once
#include "engine/Ref.h"
#include "engine/net/GSObject.h"

#include <functional>
#include <memory>

struct Protocol;
struct ResultCode;
struct ATimerItem;

/// One way to ask the server: one request at a time, and it opens again whatever becomes of it. Make it a member of the
/// window or manager that asks.
///     guard.Ask(Protocol::BUY_ITEM, Keys({{"1", id}}),
///               [](const Record& reply) { TakeGains(reply, {.goods = "1"}); },       // the account
///               [this](const RequestGuard::Answer& answer) { if (answer) Refresh(); }); // the window
class RequestGuard : public Mortal {
public:
    enum class Outcome {
        Success,
        Refused, // with a code; FAIL leads to the title, and is Lost
        NotSent, // the connection is down, or the same command is under way elsewhere
        Late,    // no answer in 30 seconds; if it still comes, the window hears once more
        Lost,    // the connection started again, or the reply was dropped
    };
    struct Answer {
        Outcome outcome;
        Record reply;                     // null without one
        const ResultCode* code = nullptr; // null without one, and for one that isn't known
        explicit operator bool() const { return outcome == Outcome::Success; }
    };

    /// False, and nothing is sent or told, while another request is out. `toAccount` gets each successful reply, also a
    /// late one and when the guard is gone, so capture nothing of the window in it; `toWindow` ends with the guard.
    bool Ask(const Protocol* command, const Record& payload, std::function<void(const Record& reply)> toAccount,
             std::function<void(const Answer&)> toWindow = {});
    bool IsOpen() const { return !pending; }

private:
    struct Request;
    void Open(std::shared_ptr<Request> request, const Answer& answer);
    std::shared_ptr<Request> pending;
};
