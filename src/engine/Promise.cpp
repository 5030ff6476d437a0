/*
 * Settles promises once and runs their handlers. Resolve and Reject lead to Settle on the main
 * thread, which passes each waiting handler to Run; Handle does so at once if the result is there.
 * A null value marks a rejection, so even Catch resolves `next` with a Unit. Catch, Finally and
 * Lead add handlers that settle `next`, which carries the result down the chain.
 */
#include "engine/Promise.h"

PromiseCore::~PromiseCore() {
    if (!Rejected() || handled) return;
    if (thrown) PlatformLog::Error("nobody caught what a promise handler threw: " + failure.Message());
    else PlatformLog::Warning("nobody took a rejection: " + failure.Message());
}

void PromiseCore::Handle(Life owner, Pointer next, std::unique_ptr<Callback<PromiseCore&>> handler) {
    handled = true;
    Handler added{owner, std::move(next), std::move(handler)};
    if (settled) Run(added);
    else handlers.push_back(std::move(added));
}

void PromiseCore::Settle(std::shared_ptr<HeldBase> newValue, Failure newFailure) {
    if (settled) return;
    settled = true;
    value = std::move(newValue);
    failure = std::move(newFailure);
    // `settled` is already true, so a handler added during this loop runs at once, before those
    // still waiting here.
    for (const Handler& each : std::exchange(handlers, {})) Run(each);
}

void PromiseCore::Run(const Handler& handler) {
    // Lead passes no `next`, but its empty Life never ends, so `next` isn't null here.
    if (handler.owner.Ended()) {
        handler.next->handled = true; // a destroyed owner is no error, so this rejection isn't logged
        return handler.next->Settle(nullptr, Rejected() ? failure : AbsentError("a handler's owner is absent"));
    }
    // Must come before the call: the handler may settle `next`, whose own handlers then copy this
    // flag.
    if (handler.next) handler.next->thrown = thrown;
    try {
        (*handler.function)(*this);
    } catch (...) {
        if (!handler.next) return PlatformLog::CurrentException("promise handler");
        handler.next->thrown = true;
        handler.next->Settle(nullptr, Failure::Current());
    }
}

void PromiseCore::Resolve(const Pointer& core, std::unique_ptr<HeldBase> value) {
    if (Engine::IsMainThread()) return Pointer(core)->Settle(std::move(value), {});
    Engine::Post([core, value = std::shared_ptr(std::move(value))] { core->Settle(value, {}); });
}
void PromiseCore::Reject(const Pointer& core, Failure failure) {
    if (Engine::IsMainThread()) return Pointer(core)->Settle(nullptr, std::move(failure));
    Engine::Post([core, failure = std::move(failure)] { core->Settle(nullptr, failure); });
}

void PromiseCore::Catch(Life owner, const Pointer& next, std::function<void(const Failure&)> function) {
    Handle(owner, next, MakeCallback<PromiseCore&>([next, function = std::move(function)](PromiseCore& settled) {
               if (settled.Rejected()) function(settled.failure);
               next->Settle(Hold(Unit()), {});
           }));
}
void PromiseCore::Finally(Life owner, const Pointer& next, std::function<void()> function) {
    Handle(owner, next, MakeCallback<PromiseCore&>([next, function = std::move(function)](PromiseCore& settled) {
               // If this throws, Run rejects `next` with the new failure, and the earlier result
               // isn't passed on.
               function();
               next->Settle(settled.value, settled.failure);
           }));
}
void PromiseCore::Lead(const Pointer& next) {
    Handle(Life(), nullptr, MakeCallback<PromiseCore&>([next](PromiseCore& settled) {
               next->thrown = settled.thrown;
               next->Settle(settled.value, settled.failure);
           }));
}
