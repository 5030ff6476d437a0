#pragma once
#include "engine/Errors.h"
#include "engine/Observable.h"

/// One result that arrives later: a promise is resolved with a value or rejected with a failure, only once. Copies are
/// the same promise. Handlers run in order, always on the main thread, and immediately if the promise is already
/// settled.
///     store->Purchase(product)
///         .Then(this, [this](const Receipt& receipt) { return Confirm(receipt); }) // a value, a promise or nothing
///         .Catch(this, [this](const Failure& failure) { ShowMessage(failure); })
///         .Then(this, [this] { Unlock(); });
/// An exception in a handler rejects the promise that Then, Catch or Finally returned. So does a handler whose owner is
/// destroyed, with an AbsentError: a later Finally with another owner still runs. A rejection that no handler takes is
/// logged.

/// The part of a promise that doesn't depend on the type of its value.
class PromiseCore {
public:
    using Pointer = std::shared_ptr<PromiseCore>;
    ~PromiseCore();
    bool Pending() const { return !settled; }
    bool Rejected() const { return settled && !value; }

    // Can be called from any thread.
    static void Resolve(const Pointer& core, std::unique_ptr<HeldBase> value);
    static void Reject(const Pointer& core, Failure failure);

    /// Runs a handler once this promise is settled, unless its owner has been destroyed. An exception in it rejects
    /// `next`.
    void Handle(Life owner, Pointer next, std::unique_ptr<Callback<PromiseCore&>> handler);
    void Catch(Life owner, const Pointer& next, std::function<void(const Failure&)> function);
    void Finally(Life owner, const Pointer& next, std::function<void()> function);
    /// Settles `next` with the result of this promise.
    void Lead(const Pointer& next);

    std::shared_ptr<HeldBase> value;
    Failure failure;

private:
    struct Handler {
        Life owner;
        Pointer next;
        std::shared_ptr<Callback<PromiseCore&>> function;
    };
    void Settle(std::shared_ptr<HeldBase> newValue, Failure newFailure);
    void Run(const Handler& handler);
    std::vector<Handler> handlers;
    bool settled = false, handled = false;
    bool thrown = false; // a handler threw the failure
};

template <class T = Unit>
class Promise {
public:
    Promise() : core(std::make_shared<PromiseCore>()) {}
    static Promise Resolved(T value = T()) {
        Promise promise;
        promise.Resolve(std::move(value));
        return promise;
    }
    static Promise Rejected(Failure failure) {
        Promise promise;
        promise.Reject(std::move(failure));
        return promise;
    }

    /// Only the first call of Resolve or Reject has an effect.
    void Resolve(const T& value = T()) const { PromiseCore::Resolve(core, Hold(value)); }
    void Reject(Failure failure = {}) const { PromiseCore::Reject(core, std::move(failure)); }
    bool Pending() const { return core->Pending(); }

    /// Calls a function with the value or no argument, and returns a promise of its result. A rejection skips the
    /// function.
    template <class F>
    auto Then(const Mortal* owner, F function) const {
        return Handle(owner, [function = std::move(function)](const T& value) mutable {
            if constexpr (std::is_invocable_v<F&, const T&>) return function(value);
            else return function();
        });
    }
    template <class O, class C, class R, class... Params>
    auto Then(O* owner, R (C::*method)(Params...)) const {
        return Handle(owner, [owner, method](const T& value) {
            if constexpr (sizeof...(Params) == 0) return (static_cast<C*>(owner)->*method)();
            else return (static_cast<C*>(owner)->*method)(value);
        });
    }
    /// Calls a function with the failure, if there is one. The returned promise is resolved in either case.
    Promise<> Catch(const Mortal* owner, std::function<void(const Failure&)> function) const {
        Promise<> next;
        PromiseCore::Pointer(core)->Catch(owner, next.core, std::move(function));
        return next;
    }
    /// Calls a function in either case, and passes on the value or the failure.
    Promise Finally(const Mortal* owner, std::function<void()> function) const {
        Promise next;
        PromiseCore::Pointer(core)->Finally(owner, next.core, std::move(function));
        return next;
    }

private:
    template <class> friend class Promise;
    template <class R> struct Chained { using Next = Promise<std::decay_t<R>>; };
    template <class U> struct Chained<Promise<U>> { using Next = Promise<U>; };

    template <class F>
    auto Handle(const Mortal* owner, F function) const {
        using R = std::invoke_result_t<F&, const T&>;
        using Next = typename Chained<std::conditional_t<std::is_void_v<R>, Unit, R>>::Next;
        Next next;
        const auto run = [next, function = std::move(function)](PromiseCore& settled) mutable {
            if (settled.Rejected()) return settled.Lead(next.core);
            const T& value = *static_cast<const T*>(settled.value->value);
            if constexpr (std::is_void_v<R>) function(value), next.Resolve();
            else if constexpr (std::is_same_v<R, Next>) function(value).core->Lead(next.core);
            else next.Resolve(function(value));
        };
        PromiseCore::Pointer(core)->Handle(owner, next.core, MakeCallback<PromiseCore&>(run));
        return next;
    }
    PromiseCore::Pointer core; // copied before handlers run, as they may replace this promise
};
