#pragma once
#include "engine/Callback.h"
#include "engine/Engine.h"
#include "engine/Errors.h"
#include "engine/Routine.h"

#include <memory>
#include <tuple>
#include <vector>

/// Values that arrive over time. Nothing happens until someone subscribes, and each subscription starts the source
/// again. Values can come from any thread; subscribers are always called on the main thread.
///     service->RequestUpgrade(ring).Subscribe(this, [this](const Reply& reply) { Repaint(reply); });
/// Nothing more arrives after a failure or the completion. A failure that no subscriber handles is logged.

/// The value type of observables and promises without a value.
struct Unit { bool operator==(const Unit&) const = default; };

/// A stored value of any type.
struct HeldBase : CallbackBase {
    const void* value = nullptr;
};
template <class T>
std::unique_ptr<HeldBase> Hold(const T& value) {
    struct Held final : HeldBase {
        explicit Held(const T& value) : copy(value) { this->value = &copy; }
        T copy;
    };
    return std::unique_ptr<HeldBase>(new Held(value));
}

/// A callback that takes a value of any type.
using ValueCallback = Callback<const void*>;
template <class T, class F>
std::unique_ptr<ValueCallback> Taking(F function) {
    return MakeCallback<const void*>([function = std::move(function)](const void* value) mutable {
        if constexpr (std::is_invocable_v<F&, const T&>) function(*static_cast<const T*>(value));
        else function();
    });
}

/// The part of a subscription that doesn't depend on the type of its values. Methods whose names end in Later can be
/// called from any thread.
class ObserverCore {
public:
    using Pointer = std::shared_ptr<ObserverCore>;
    Life owner;
    std::unique_ptr<ValueCallback> next;
    std::function<void(const Failure&)> fail;
    std::function<void()> complete;
    bool passesOn = false; // true for steps such as Select: an exception in `next` then becomes a failure

    void Next(const void* value);
    static void NextLater(const Pointer& to, std::unique_ptr<HeldBase> value);
    void Fail(const Failure& failure);
    void Complete();
    void End();
    bool Ended() const { return ended || owner.Ended(); }
    void AtEnd(std::function<void()> function);
    ~ObserverCore() { End(); }

private:
    void Release();
    std::atomic<bool> ended = false;
    int running = 0;
    std::vector<std::function<void()>> atEnd;
};

/// A handle to a subscription, which goes on if you drop the handle. It ends with its owner, after the last value, or
/// with Dispose().
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::weak_ptr<ObserverCore> core) : core(std::move(core)) {}
    void Dispose() const {
        if (const auto live = core.lock()) live->End();
    }
    bool Ended() const {
        const auto live = core.lock();
        return !live || live->Ended();
    }

private:
    std::weak_ptr<ObserverCore> core;
};

/// Subscriptions that end together, with Dispose() or when this object is destroyed. It can be used again after
/// Dispose().
class Subscriptions {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    ~Subscriptions() { Dispose(); }
    void Add(Subscription subscription);
    void Dispose();

private:
    std::vector<Subscription> all;
};

/// Receives the values of a source, from any thread. Copies belong to the same subscription.
class AnyObserver {
public:
    explicit AnyObserver(ObserverCore::Pointer core) : core(std::move(core)) {}
    void Fail(const Failure& failure) const;
    void Complete() const;
    /// Whether the subscription has ended.
    bool Ended() const { return core->Ended(); }
    /// Runs a function once the subscription has ended for any reason. If its owner was destroyed, that is by the end
    /// of the frame. Main thread only.
    void AtEnd(std::function<void()> function) const { core->AtEnd(std::move(function)); }
    /// An owner for handlers that should end with the subscription. Main thread only.
    Life AsOwner() const;

    ObserverCore::Pointer core;
};
template <class T>
class Observer : public AnyObserver {
public:
    using AnyObserver::AnyObserver;
    void Next(const T& value = T()) const {
        // a copy, as the subscriber may destroy this observer
        if (Engine::IsMainThread()) ObserverCore::Pointer(core)->Next(&value);
        else ObserverCore::NextLater(core, Hold(value));
    }
};

/// The part of an observable that doesn't depend on the type of its values.
class ObservableCore {
public:
    using Out = ObserverCore::Pointer;
    explicit ObservableCore(std::unique_ptr<Callback<const Out&>> start) : start(std::move(start)) {}
    void Start(const Out& out) const;
    Subscription Subscribe(Life owner, std::unique_ptr<ValueCallback> next, std::function<void(const Failure&)> fail,
                           std::function<void()> complete) const;
    /// Subscribes an intermediate step: `next` gets the values. Failures go straight to `out`, and so does the
    /// completion unless `complete` handles it.
    Subscription PassOn(const Out& out, std::unique_ptr<ValueCallback> next, std::function<void()> complete = {}) const;
    ObservableCore First() const;
    ObservableCore TimeOut(float seconds) const;
    static ObservableCore Merge(std::vector<ObservableCore> sources);

private:
    std::shared_ptr<Callback<const Out&>> start;
};

template <class T = Unit>
class Observable : public ObservableCore {
public:
    /// Calls `source` with an Observer<T> for each subscription. An exception it throws becomes a failure.
    template <class F>
    requires std::is_invocable_v < F&, const Observer<T>
    & > explicit Observable(F source)
        : ObservableCore(MakeCallback<const Out&>(
              [source = std::move(source)](const Out& out) mutable { source(Observer<T>(out)); })) {}
    explicit Observable(ObservableCore core) : ObservableCore(std::move(core)) {}

    static Observable Return(T value) {
        return Observable([value = std::move(value)](const Observer<T>& out) {
            out.Next(value);
            out.Complete();
        });
    }
    static Observable Empty() {
        return Observable([](const Observer<T>& out) { out.Complete(); });
    }

    /// Calls the functions until their owner is destroyed or, if it is null, until the subscription is disposed. `next`
    /// takes the value or no argument.
    template <class F>
    Subscription Subscribe(const Mortal* owner, F next, std::function<void(const Failure&)> fail = {},
                           std::function<void()> complete = {}) const {
        return ObservableCore::Subscribe(owner, Taking<T>(std::move(next)), std::move(fail), std::move(complete));
    }
    template <class O, class C, class... Params>
    Subscription Subscribe(O* owner, void (C::*next)(Params...), std::function<void(const Failure&)> fail = {},
                           std::function<void()> complete = {}) const {
        const auto call = [ owner, next ](const auto&... value) requires(sizeof...(value) == sizeof...(Params)) {
            (static_cast<C*>(owner)->*next)(value...);
        };
        return Subscribe(static_cast<const Mortal*>(owner), call, std::move(fail), std::move(complete));
    }

    /// Converts each value with a function.
    template <class F>
    auto Select(F change) const {
        using U = std::decay_t<std::invoke_result_t<F&, const T&>>;
        return Observable<U>([source = *this, change = std::move(change)](const Observer<U>& out) {
            source.PassOn(out.core, Taking<T>([out, change](const T& value) mutable { out.Next(change(value)); }));
        });
    }
    /// Passes on only the values for which a function returns true.
    template <class F>
    Observable Where(F wanted) const {
        return Observable([source = *this, wanted = std::move(wanted)](const Observer<T>& out) {
            source.PassOn(out.core, Taking<T>([out = out.core, wanted](const T& value) mutable {
                              if (wanted(value)) out->Next(&value);
                          }));
        });
    }
    /// Runs a function on each value before the subscriber gets it.
    template <class F>
    Observable Do(F before) const {
        return Where([before = std::move(before)](const T& value) mutable { return before(value), true; });
    }
    /// Passes on the first value and completes.
    Observable First() const { return Observable(ObservableCore::First()); }
    /// Fails with a TimeOutError if neither a value nor the completion comes within this many seconds of game time.
    Observable TimeOut(float seconds) const { return Observable(ObservableCore::TimeOut(seconds)); }
};

/// The part of Subject and ReactiveProperty that doesn't depend on the type of their values.
class SubjectCore {
public:
    using Pointer = std::shared_ptr<SubjectCore>;
    virtual ~SubjectCore() = default;
    /// The value that a new subscriber gets immediately; null if there is none.
    virtual const void* Current() const { return nullptr; }
    virtual void Set(const void*, bool notify) {}

    void Add(const ObserverCore::Pointer& observer);
    void Next(const void* value);
    void End(std::function<void(ObserverCore&)> how); // anyone who subscribes later is told of the same end immediately
    bool HasObservers() const;

    // Can be called from any thread.
    static void NextLater(const Pointer& to, std::unique_ptr<HeldBase> value);
    static void SetLater(const Pointer& to, std::unique_ptr<HeldBase> value, bool notify);
    static void EndAnywhere(const Pointer& to, std::function<void(ObserverCore&)> how);
    static ObservableCore AsObservable(const Pointer& core);

private:
    std::vector<ObserverCore::Pointer> observers;
    std::function<void(ObserverCore&)> ending;
    int walks = 0;
};

/// An observable for events or progress: calling Next, from any thread, sends a value to all current subscribers. Hand
/// it out as an Observable<T>. A copy starts with no subscribers.
template <class T = Unit>
class Subject : public Observable<T> {
public:
    Subject() : Subject(std::make_shared<SubjectCore>()) {}
    Subject(const Subject&) : Subject() {}
    Subject(Subject&&) = default;
    Subject& operator=(const Subject&) { return *this = Subject(); }
    Subject& operator=(Subject&&) = default;

    void Next(const T& value = T()) const {
        if (Engine::IsMainThread()) SubjectCore::Pointer(core)->Next(&value);
        else SubjectCore::NextLater(core, Hold(value));
    }
    void Fail(const Failure& failure) const {
        SubjectCore::EndAnywhere(core, [failure](ObserverCore& each) { each.Fail(failure); });
    }
    void Complete() const { SubjectCore::EndAnywhere(core, &ObserverCore::Complete); }
    bool HasObservers() const { return core->HasObservers(); }

private:
    explicit Subject(SubjectCore::Pointer core)
        : Observable<T>(SubjectCore::AsObservable(core)), core(std::move(core)) {}
    SubjectCore::Pointer core;
};

/// A value that can be observed: a subscriber gets the current value immediately, and each new one when it changes. A
/// copy has the same value and no subscribers.
template <class T>
class ReactiveProperty : public Observable<T> {
public:
    explicit ReactiveProperty(T value = T()) : ReactiveProperty(new State(std::move(value))) {}
    ReactiveProperty(const ReactiveProperty& other) : ReactiveProperty(other.Value()) {}
    ReactiveProperty(ReactiveProperty&&) = default;
    ReactiveProperty& operator=(const ReactiveProperty& other) { return *this = ReactiveProperty(other); }
    ReactiveProperty& operator=(ReactiveProperty&&) = default;

    const T& Value() const { return static_cast<State*>(core.get())->held; }
    /// Setting the same value again notifies nobody. A value set from another thread takes effect in the next frame.
    void SetValue(const T& value) { Set(value, false); }
    void SetValueAndNotify(const T& value) { Set(value, true); }

private:
    struct State final : SubjectCore {
        explicit State(T value) : held(std::move(value)) {}
        const void* Current() const override { return &held; }
        void Set(const void* value, bool notify) override {
            const T& next = *static_cast<const T*>(value);
            if (!notify && held == next) return;
            held = next;
            Next(&held); // if a subscriber changes the value, the subscribers after it get the new one
        }
        T held;
    };
    explicit ReactiveProperty(State* state)
        : ReactiveProperty(SubjectCore::Pointer(std::unique_ptr<SubjectCore>(state))) {}
    explicit ReactiveProperty(SubjectCore::Pointer state)
        : Observable<T>(SubjectCore::AsObservable(state)), core(std::move(state)) {}
    void Set(const T& value, bool notify) {
        if (Engine::IsMainThread()) SubjectCore::Pointer(core)->Set(&value, notify);
        else SubjectCore::SetLater(core, Hold(value), notify);
    }
    SubjectCore::Pointer core;
};

// Sources.

/// One value after this many seconds of game time (Timer) or real time (RealTimer).
Observable<> Timer(float seconds);
Observable<> RealTimer(float seconds);

/// Passes on the values of all sources. It completes once all of them have completed.
template <class T>
Observable<T> Merge(const std::vector<Observable<T>>& sources) {
    return Observable<T>(ObservableCore::Merge(std::vector<ObservableCore>(sources.begin(), sources.end())));
}

/// Gives a list of each source's last value once all have completed, with T() for a source that had none. Fails with
/// the first failure.
template <class T>
Observable<std::vector<T>> WhenAll(std::vector<Observable<T>> sources) {
    return Observable<std::vector<T>>([sources = std::move(sources)](const Observer<std::vector<T>>& out) {
        const auto last = std::make_shared<std::vector<T>>(sources.size());
        const auto open = std::make_shared<size_t>(sources.size() + 1);
        const auto ended = [=] {
            if (--*open == 0) {
                out.Next(*last);
                out.Complete();
            }
        };
        for (size_t i = 0; i < sources.size(); i++)
            sources[i].PassOn(out.core, Taking<T>([=](const T& value) { (*last)[i] = value; }), ended);
        ended();
    });
}

/// Runs a function on a worker thread for each subscription and passes on its result. If the subscription ends first, a
/// waiting call is skipped, and the result of a running one ignored. The function must not use data that the main
/// thread may change meanwhile.
void RunOnWorker(AnyObserver out, std::unique_ptr<Callback<>> work);
template <class F>
auto OnWorker(F work) {
    using Result = std::invoke_result_t<F&>;
    using T = std::conditional_t<std::is_void_v<Result>, Unit, std::decay_t<Result>>;
    return Observable<T>([work = std::move(work)](const Observer<T>& out) {
        RunOnWorker(out, MakeCallback([out, work]() mutable {
                        if constexpr (std::is_void_v<Result>) work(), out.Next();
                        else out.Next(work());
                    }));
    });
}

/// Steps a routine each frame while someone is subscribed. The routine passes its values to the observer.
void RunRoutine(AnyObserver out, Routine routine);
template <class T, class F>
Observable<T> FromRoutine(F routine) {
    return Observable<T>([routine = std::move(routine)](const Observer<T>& out) { RunRoutine(out, routine(out)); });
}

/// Turns an event into an observable, to merge it with others. The function that returns the event is called for each
/// subscription.
///     FromSignal([] { return &CharacterManager::Instance()->OnLevelUp; })
template <class... Args> struct Fired { using Value = std::tuple<std::decay_t<Args>...>; };
template <> struct Fired<> { using Value = Unit; };
template <class Arg> struct Fired<Arg> { using Value = std::decay_t<Arg>; };
template <class... Args, class Find>
auto FromSignal(Find find, Signal<Args...>*) {
    using T = typename Fired<Args...>::Value;
    return Observable<T>([find = std::move(find)](const Observer<T>& out) {
        find()->Add(out.AsOwner(), [out](Args... args) { out.Next(T(args...)); });
    });
}
template <class Find>
auto FromSignal(Find find) {
    return FromSignal(std::move(find), std::invoke_result_t<Find&>());
}
