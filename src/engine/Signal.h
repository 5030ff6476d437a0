#pragma once
#include "engine/Callback.h"
#include "engine/Log.h"
#include "engine/Ref.h"

#include <functional>
#include <memory>
#include <vector>

/// The handlers of an event, without the type of its arguments.
class SignalCore {
public:
    void Remove(int number);
    void RemoveOwner(const Mortal* owner);
    void Clear() { handlers.reset(); }
    bool Empty() const { return Count() == 0; }
    size_t Count() const; // of those whose owners live

protected:
    struct Key {
        size_t first, second;
        const std::type_info* type; // none for a plain function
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

/// A multicast event. Handlers run in the order of their subscription; while they run they may subscribe, unsubscribe
/// or destroy anything, this event included. A handler ends with its owner, and an exception it throws is logged and
/// ends there. Firing allocates nothing.
///     Signal<int> OnLevelUp;
///     player->OnLevelUp.Add(this, &GuideUI::ShowGuide);
template <class... Args>
class Signal : public SignalCore {
public:
    /// Adds a member function of a mortal. The same one may be added twice; each Remove takes one away.
    template <class T, class C, class... Params>
    void Add(T* owner, void (C::*method)(Params...)) {
        Push(owner, KeyOf(method),
             MakeCallback<Args...>([owner, method](Args... args) { (static_cast<C*>(owner)->*method)(args...); }));
    }
    template <class T, class C, class... Params>
    void Remove(T* owner, void (C::*method)(Params...)) {
        Drop(owner, KeyOf(method));
    }

    /// Adds any function that is to end with `owner`; the number removes it again. No owner: it lives as long as this.
    template <class F>
    int Add(Life owner, F function) {
        return Push(owner, MakeCallback<Args...>(std::move(function)));
    }
    using SignalCore::Remove;

    void operator()(Args... args) const {
        const auto current = handlers; // stays as it is, whatever the handlers do
        for (size_t i = 0; current && i < current->size(); i++) {
            if ((*current)[i].life.Ended()) continue;
            try {
                Call((*current)[i], args...);
            } catch (...) {
                PlatformLog::CurrentException("event handler");
            }
        }
    }

    /// Fires too, but what a handler throws ends it and comes out here.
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

/// Owns handlers and callbacks that are to end together, before the object that adds them does:
///     listening = std::make_unique<Handlers>(); // lets go of the last ones
///     quests.OnQuestChanged.Add(listening.get(), [this] { Refresh(); });
struct Handlers final : Mortal {};
