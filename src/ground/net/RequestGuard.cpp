#include "ground/net/RequestGuard.h"

#include "ground/core/time/TimeScheduler.h"
#include "ground/net/Protocol.h"

// in seconds; after the same time, the connection asks the player whether to reconnect
static constexpr float Patience = 30;

struct RequestGuard::Request {
    std::function<void(const Answer&)> toWindow;
    TimeScheduler::Single timer;
    int onReset = 0;
};

bool RequestGuard::Ask(const Protocol* command, const Record& payload, std::function<void(const Record&)> toAccount,
                       std::function<void(const Answer&)> toWindow) {
    if (pending) return false;
    const auto request = pending = std::make_shared<Request>(std::move(toWindow));
    const auto answered = [self = Ref(this), request, toAccount = std::move(toAccount)](
                              bool isSuccess, const Record& reply, const ResultCode* code) {
        try {
            if (isSuccess && toAccount) toAccount(reply);
        } catch (...) { // the reply was malformed, but the window must continue
            if (self) self->Open(request, {Outcome::Lost});
            throw;
        }
        const Outcome outcome = isSuccess ? Outcome::Success : code ? Outcome::Refused : Outcome::Lost;
        if (self) self->Open(request, {outcome, reply, code});
    };
    if (!command->Send(payload, answered)) {
        Open(request, {Outcome::NotSent});
        return true;
    }
    if (pending != request) return true; // the reply came during Send
    // A weak pointer, as the request owns the timer.
    const auto ends = [this, weak = std::weak_ptr(request)](Outcome outcome) {
        return Bound(this, [=, this] {
            if (pending && pending == weak.lock()) Open(pending, {outcome});
        });
    };
    request->timer = TimeScheduler::Instance()->EnlistSingleTimer(Patience, ends(Outcome::Late));
    request->onReset = Protocol::onReset().Add(this, ends(Outcome::Lost));
    return true;
}

void RequestGuard::Open(std::shared_ptr<Request> request, const Answer& answer) {
    if (pending == request) pending = nullptr;
    if (request->timer) TimeScheduler::Instance()->DelistSingleTimer(std::exchange(request->timer, nullptr));
    Protocol::onReset().Remove(std::exchange(request->onReset, 0));
    if (request->toWindow) request->toWindow(answer);
}
