#include "engine/Signal.h"

#include <algorithm>

// The list is never changed but replaced, so that a firing walks on over the one it began with.

size_t SignalCore::Count() const {
    return handlers ? std::ranges::count_if(*handlers, [](const Handler& each) { return !each.life.Ended(); }) : 0;
}

void SignalCore::Push(Life life, const Key& key, std::unique_ptr<CallbackBase> function) {
    auto next = std::make_shared<std::vector<Handler>>();
    next->reserve(Count() + 1);
    if (handlers)
        for (const Handler& each : *handlers)
            if (!each.life.Ended()) next->push_back(each);
    next->push_back({life, key, std::move(function)});
    handlers = std::move(next);
}

int SignalCore::Push(Life life, std::unique_ptr<CallbackBase> function) {
    static int last = 0;
    Push(life, {static_cast<size_t>(++last), 0, nullptr}, std::move(function));
    return last;
}

static void Erase(auto& handlers, auto matches) {
    if (!handlers) return;
    const auto found = std::find_if(handlers->begin(), handlers->end(), matches);
    if (found == handlers->end()) return;
    auto next = std::make_shared<std::decay_t<decltype(*handlers)>>(*handlers);
    next->erase(next->begin() + (found - handlers->begin()));
    handlers = std::move(next);
}

void SignalCore::Drop(Life life, const Key& key) {
    Erase(handlers, [&](const Handler& each) { return each.life == life && each.key == key; });
}

void SignalCore::Remove(int number) {
    const Key key{static_cast<size_t>(number), 0, nullptr};
    Erase(handlers, [&](const Handler& each) { return each.key == key; });
}

void SignalCore::RemoveOwner(const Mortal* owner) {
    if (!handlers) return;
    auto next = std::make_shared<std::vector<Handler>>(*handlers);
    std::erase_if(*next, [life = Life(owner)](const Handler& each) { return each.life == life; });
    handlers = std::move(next);
}
