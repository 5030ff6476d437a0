#pragma once
#include "engine/Log.h"
#include "engine/Ref.h"

#include <functional>
#include <memory>
#include <vector>

/// A multicast event. Handlers run in the order of their subscription; while they run they may subscribe, unsubscribe
/// or destroy anything, this event included. A handler ends with its owner, and an exception it throws is logged and
/// ends there. Firing allocates nothing.
///     Signal<int> OnLevelUp;
///     player->OnLevelUp.Add(this, &GuideUI::ShowGuide);
template <class... Args>
class Signal {
public:
    /// Adds a member function of a mortal. The same one may be added twice; each Remove takes one away.
    template <class T, class C, class... Params>
    void Add(T* owner, void (C::*method)(Params...)) {
        Push(owner, Key(method), [owner, method](Args... args) { (static_cast<C*>(owner)->*method)(args...); });
    }
    template <class T, class C, class... Params>
    void Remove(T* owner, void (C::*method)(Params...)) {
        Drop([life = Life(owner), key = Key(method)](const Handler& h) { return h.life == life && h.key == key; });
    }

    /// Adds any function that is to end with `owner`; the number removes it again. No owner: it lives as long as this.
    int Add(const Mortal* owner, std::function<void(Args...)> function) {
        static int last = 0;
        Push(owner, MethodKey{static_cast<size_t>(++last), 0, nullptr}, std::move(function));
        return last;
    }
    void Remove(int number) {
        Drop([number](const Handler& h) { return !h.key.type && h.key.first == static_cast<size_t>(number); });
    }
    void RemoveOwner(const Mortal* owner) {
        while (Drop([life = Life(owner)](const Handler& h) { return h.life == life; })) {}
    }
    void Clear() { handlers.reset(); }

    bool Empty() const { return !handlers || handlers->empty(); }
    size_t Count() const { return handlers ? handlers->size() : 0; }

    void operator()(Args... args) const {
        const auto current = handlers; // stays as it is, whatever the handlers do
        if (!current) return;
        for (const Handler& handler : *current) {
            if (handler.life.Ended()) continue;
            try {
                handler.function(args...);
            } catch (...) {
                PlatformLog::CurrentException("event handler");
            }
        }
    }

    /// Fires too, but what a handler throws ends it and comes out here.
    void FireThrough(Args... args) const {
        const auto current = handlers;
        for (size_t i = 0; current && i < current->size(); i++)
            if (!(*current)[i].life.Ended()) (*current)[i].function(args...);
    }

private:
    struct MethodKey {
        size_t first, second;
        const std::type_info* type; // none for a plain function
        bool operator==(const MethodKey&) const = default;
    };
    struct Handler {
        Life life;
        MethodKey key;
        std::function<void(Args...)> function;
    };
    using List = std::vector<Handler>;

    template <class M>
    static MethodKey Key(M method) {
        MethodKey key{0, 0, &typeid(M)};
        static_assert(sizeof(method) == 2 * sizeof(size_t));
        __builtin_memcpy(&key, &method, sizeof(method));
        return key;
    }
    void Push(Life life, MethodKey key, std::function<void(Args...)> function) {
        auto next = std::make_shared<List>();
        next->reserve(Count() + 1);
        if (handlers)
            for (const Handler& h : *handlers)
                if (!h.life.Ended()) next->push_back(h);
        next->push_back({life, key, std::move(function)});
        handlers = std::move(next);
    }
    template <class Match>
    bool Drop(Match match) {
        for (size_t i = 0; i < Count(); i++)
            if (match((*handlers)[i])) {
                auto next = std::make_shared<List>(*handlers);
                next->erase(next->begin() + static_cast<std::ptrdiff_t>(i));
                handlers = std::move(next);
                return true;
            }
        return false;
    }
    std::shared_ptr<const List> handlers;
};
