#include "engine/Observable.h"

#include "engine/Clock.h"
#include "engine/Listeners.h"
#include "engine/PerRun.h"
#include "engine/Scene.h"
#include "engine/Workers.h"

#include <algorithm>

// Subscriptions.

void ObserverCore::Next(const void* value) {
    if (Ended()) return End();
    Failure failure;
    bool failed = false;
    running++;
    try {
        (*next)(value);
    } catch (...) {
        failed = passesOn;
        if (failed) failure = Failure::Current();
        else PlatformLog::CurrentException("subscriber");
    }
    running--;
    if (failed) Fail(failure);
    if (ended && !running) Release();
}

void ObserverCore::NextLater(const Pointer& to, std::unique_ptr<HeldBase> value) {
    Engine::Post([to, value = std::shared_ptr(std::move(value))] { to->Next(value->value); });
}

void ObserverCore::Fail(const Failure& failure) {
    if (Ended()) return End();
    const auto handler = std::move(fail);
    End();
    if (!handler) return PlatformLog::Error("nobody took a failure: " + failure.Message());
    try {
        handler(failure);
    } catch (...) {
        PlatformLog::CurrentException("subscriber");
    }
}

void ObserverCore::Complete() {
    if (Ended()) return End();
    const auto handler = std::move(complete);
    End();
    if (handler) try {
            handler();
        } catch (...) {
            PlatformLog::CurrentException("subscriber");
        }
}

void ObserverCore::End() {
    if (ended.exchange(true)) return;
    const auto functions = std::move(atEnd);
    if (!running) Release();
    for (const auto& function : functions) function();
}

void ObserverCore::Release() { // frees the functions, as they may hold references to this observer
    next = nullptr;
    fail = nullptr;
    complete = nullptr;
}

void ObserverCore::AtEnd(std::function<void()> function) {
    if (ended) function();
    else atEnd.push_back(std::move(function));
}

void Subscriptions::Add(Subscription subscription) {
    if (all.size() == all.capacity()) std::erase_if(all, [](const Subscription& each) { return each.Ended(); });
    all.push_back(std::move(subscription));
}

void Subscriptions::Dispose() {
    for (const Subscription& each : std::exchange(all, {})) each.Dispose();
}

void AnyObserver::Fail(const Failure& failure) const {
    if (Engine::IsMainThread()) ObserverCore::Pointer(core)->Fail(failure);
    else Engine::Post([core = core, failure] { core->Fail(failure); });
}
void AnyObserver::Complete() const {
    if (Engine::IsMainThread()) ObserverCore::Pointer(core)->Complete();
    else Engine::Post([core = core] { core->Complete(); });
}
Life AnyObserver::AsOwner() const {
    struct Owner : Mortal {};
    const auto owner = std::make_shared<Owner>();
    AtEnd([owner] {});
    return owner.get();
}

namespace {

struct Owned {
    Life owner;
    std::weak_ptr<ObserverCore> core;
};
PerRun<std::vector<Owned>> owned;
PerRun<bool> watchingOwners;

// Nothing tells a subscription that its owner was destroyed, and without new values it would never notice.
void EndOrphans() {
    std::vector<Subscription> orphans;
    std::erase_if(*owned, [&](const Owned& each) {
        if (each.owner.Ended()) orphans.emplace_back(each.core);
        else return each.core.expired();
        return true;
    });
    for (const Subscription& each : orphans) each.Dispose();
}

void EndWithOwner(const ObserverCore::Pointer& core) {
    if (!std::exchange(*watchingOwners, true)) Engine::OnFrameEnd().Add(nullptr, EndOrphans);
    owned->push_back({core->owner, core});
}

} // namespace

size_t SubscriberCount() { return owned->size(); }

// Observables.

void ObservableCore::Start(const Out& out) const {
    if (!out->Ended()) try {
            (*std::shared_ptr(start))(out);
        } catch (...) {
            out->Fail(Failure::Current());
        }
}

Subscription ObservableCore::Subscribe(Life owner, std::unique_ptr<ValueCallback> next,
                                       std::function<void(const Failure&)> fail, std::function<void()> complete) const {
    const auto core = std::make_shared<ObserverCore>();
    core->owner = owner;
    core->next = std::move(next);
    core->fail = std::move(fail);
    core->complete = std::move(complete);
    if (owner != Life()) EndWithOwner(core);
    Start(core);
    return Subscription(core);
}

Subscription ObservableCore::PassOn(const Out& out, std::unique_ptr<ValueCallback> next,
                                    std::function<void()> complete) const {
    const auto step = std::make_shared<ObserverCore>();
    step->owner = out->owner;
    step->passesOn = true;
    step->next = std::move(next);
    step->fail = [out](const Failure& failure) { out->Fail(failure); };
    if (complete) step->complete = std::move(complete);
    else step->complete = [out] { out->Complete(); };
    const Subscription subscription(step);
    out->AtEnd([subscription] { subscription.Dispose(); });
    Start(step);
    return subscription;
}

static ObservableCore Made(auto start) {
    return ObservableCore(MakeCallback<const ObservableCore::Out&>(std::move(start)));
}

ObservableCore ObservableCore::First() const {
    return Made([source = *this](const Out& out) {
        source.PassOn(out, MakeCallback<const void*>([out, taken = false](const void* value) mutable {
                          if (!std::exchange(taken, true)) out->Next(value), out->Complete();
                      }));
    });
}

ObservableCore ObservableCore::TimeOut(float seconds) const {
    return Made([source = *this, seconds](const Out& out) {
        const auto late = [out, seconds](const void*) {
            out->Fail(TimeOutError("nothing came within " + std::to_string(seconds) + " seconds"));
        };
        // Game time stops with the app: while the phone sleeps, nobody is waiting for a download.
        const Subscription clock = Timer(seconds).PassOn(out, MakeCallback<const void*>(late), [] {});
        source.PassOn(out, MakeCallback<const void*>([out, clock](const void* value) {
                          clock.Dispose();
                          out->Next(value);
                      }));
    });
}

ObservableCore ObservableCore::Merge(std::vector<ObservableCore> sources) {
    return Made([sources = std::move(sources)](const Out& out) {
        const auto open = std::make_shared<size_t>(sources.size() + 1);
        const auto ended = [=] {
            if (--*open == 0) out->Complete();
        };
        for (const ObservableCore& each : sources)
            each.PassOn(out, MakeCallback<const void*>([out](const void* value) { out->Next(value); }), ended);
        ended();
    });
}

// Subjects.

void SubjectCore::Add(const std::shared_ptr<ObserverCore>& observer) {
    if (ending) return ending(*observer);
    std::vector<ObserverCore::Pointer> ended; // freed last, as that runs destructors that may use this subject
    if (!walks) std::erase_if(observers, [&](const auto& each) { return each->Ended() && ended.emplace_back(each); });
    observers.push_back(observer);
    if (const void* value = Current()) observer->Next(value);
}

void SubjectCore::Next(const void* value) {
    if (ending) return;
    walks++;
    const size_t end = observers.size(); // observers added meanwhile only get the next value
    for (size_t i = 0; i < end && i < observers.size(); i++) std::shared_ptr(observers[i])->Next(value);
    walks--;
}

void SubjectCore::End(std::function<void(ObserverCore&)> how) {
    if (ending) return;
    ending = std::move(how);
    for (const auto& each : std::exchange(observers, {})) ending(*each);
}

bool SubjectCore::HasObservers() const {
    return std::any_of(observers.begin(), observers.end(), [](const auto& each) { return !each->Ended(); });
}

void SubjectCore::NextLater(const Pointer& to, std::unique_ptr<HeldBase> value) {
    Engine::Post([to, value = std::shared_ptr(std::move(value))] { to->Next(value->value); });
}
void SubjectCore::SetLater(const Pointer& to, std::unique_ptr<HeldBase> value, bool notify) {
    Engine::Post([to, value = std::shared_ptr(std::move(value)), notify] { to->Set(value->value, notify); });
}
void SubjectCore::EndAnywhere(const Pointer& to, std::function<void(ObserverCore&)> how) {
    if (Engine::IsMainThread()) Pointer(to)->End(std::move(how));
    else Engine::Post([to, how = std::move(how)] { to->End(how); });
}
ObservableCore SubjectCore::AsObservable(const Pointer& core) {
    return Made([core](const ObserverCore::Pointer& out) { core->Add(out); });
}

// Timers.

namespace {

struct Alarm {
    std::shared_ptr<ObserverCore> out;
    bool real;
    double due;
};
PerRun<std::vector<Alarm>> alarms;
PerRun<bool> ticking;

double Now(bool real) { return real ? Clock::RealTime() : Clock::Time(); }

void Tick() {
    const double now[] = {Now(false), Now(true)};
    std::vector<Alarm> due;
    std::erase_if(*alarms, [&](const Alarm& each) {
        const bool over = each.due <= now[each.real] || each.out->Ended();
        if (over) due.push_back(each);
        return over;
    });
    std::stable_sort(due.begin(), due.end(), [&](const Alarm& a, const Alarm& b) {
        return now[a.real] - a.due > now[b.real] - b.due; // the most overdue first
    });
    for (const Alarm& each : due) {
        Observer<Unit>(each.out).Next();
        each.out->Complete();
    }
}

Observable<> After(float seconds, bool real) {
    return Observable<>([=](const Observer<Unit>& out) {
        if (!std::exchange(*ticking, true)) Engine::OnInput().Add(nullptr, Tick);
        alarms->push_back({out.core, real, Now(real) + seconds});
    });
}

} // namespace

Observable<> Timer(float seconds) { return After(seconds, false); }
Observable<> RealTimer(float seconds) { return After(seconds, true); }

// Work.

void RunOnWorker(AnyObserver out, std::unique_ptr<Callback<>> work) {
    Workers::Run([out, work = std::shared_ptr(std::move(work))] {
        if (out.Ended()) return;
        try {
            (*work)();
            out.Complete();
        } catch (...) {
            out.Fail(Failure::Current());
        }
    });
}

namespace {

struct RoutineRunner : Component {};
PerRun<Ref<RoutineRunner>> runner;

Routine Guarded(AnyObserver out, Routine routine) {
    for (bool more = true; more && !out.Ended();) {
        try {
            more = routine.Step();
        } catch (...) {
            out.Fail(Failure::Current());
        }
        if (more) co_yield routine.Current();
    }
    out.Complete();
}

} // namespace

void RunRoutine(AnyObserver out, Routine routine) {
    if (!*runner) {
        auto object = SceneObject::Create("Routines of observables");
        object->KeepAcrossScenes();
        *runner = object->Add<RoutineRunner>();
    }
    (*runner)->StartRoutine(Guarded(std::move(out), std::move(routine)));
}
