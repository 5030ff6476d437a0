#pragma once
#include "engine/Callback.h"
#include "engine/Log.h"
#include "engine/Ref.h"

#include <functional>
#include <memory>
#include <vector>

/// The handlers of an event: the part that doesn't depend on the type of its arguments.
class SignalCore {
public:
    void Remove(int number);
    void RemoveOwner(const Mortal* owner);
    void Clear() { handlers.reset(); }
    bool Empty() const { return Count() == 0; }
    size_t Count() const; // only handlers whose owners still exist

protected:
    struct Key {
        size_t first, second;
        const std::type_info* type; // null for a plain function
        bool operator==(const Key&) const = default;
    };
    struct Handler {
        Life life;
        Key key;
        std::shared_ptr<CallbackBase> function;
    };
    template <class M>
    static Key KeyOf(M method) {
        Key key{0, 0, &typeid(M)};
        static_assert(sizeof(method) == 2 * sizeof(size_t));
        __builtin_memcpy(&key, &method, sizeof(method));
        return key;
    }
    void Push(Life life, const Key& key, std::unique_ptr<CallbackBase> function);
    int Push(Life life, std::unique_ptr<CallbackBase> function);
    void Drop(Life life, const Key& key);
    std::vector<Handler>& ToChange();
    void DropFirst(auto matches);
    std::shared_ptr<std::vector<Handler>> handlers;
};

/// An event with any number of handlers, which run in the order they were added. While running, they may add or remove
/// handlers or destroy anything, including this event. A handler is removed when its owner is destroyed. Exceptions in
/// a handler are logged. Firing allocates no memory.
///     Signal<int> OnLevelUp;
///     player->OnLevelUp.Add(this, &GuideUI::ShowGuide);
template <class... Args>
class Signal : public SignalCore {
public:
    /// Adds a member function of `owner`. It can be added more than once; each Remove removes one.
    template <class T, class C, class... Params>
    void Add(T* owner, void (C::*method)(Params...)) {
        Push(owner, KeyOf(method),
             MakeCallback<Args...>([owner, method](Args... args) { (static_cast<C*>(owner)->*method)(args...); }));
    }
    template <class T, class C, class... Params>
    void Remove(T* owner, void (C::*method)(Params...)) {
        Drop(owner, KeyOf(method));
    }

    /// Adds any function, which is removed when `owner` is destroyed. Pass the returned number to Remove to remove it
    /// earlier. With a null owner it stays as long as this event.
    template <class F>
    int Add(Life owner, F function) {
        return Push(owner, MakeCallback<Args...>(std::move(function)));
    }
    using SignalCore::Remove;

    void operator()(Args... args) const {
        const auto current = handlers; // doesn't change, whatever the handlers do
        for (size_t i = 0; current && i < current->size(); i++) {
            if ((*current)[i].life.Ended()) continue;
            try {
                Call((*current)[i], args...);
            } catch (...) {
                PlatformLog::CurrentException("event handler");
            }
        }
    }

    /// Fires the event, but the first exception ends the call and is passed on to the caller.
    void FireThrough(Args... args) const {
        const auto current = handlers;
        for (size_t i = 0; current && i < current->size(); i++)
            if (!(*current)[i].life.Ended()) Call((*current)[i], args...);
    }

private:
    static void Call(const Handler& handler, Args... args) {
        static_cast<Callback<Args...>&> (*handler.function)(args...);
    }
};

/// An owner for handlers and callbacks that should end together, earlier than the object that adds them:
///     listening = std::make_unique<Handlers>(); // removes the previous ones
///     quests.OnQuestChanged.Add(listening.get(), [this] { Refresh(); });
struct Handlers final : Mortal {};
