#include "engine/Signal.h"

#include "engine/Listeners.h"

#include <algorithm>
#include <mutex>
#include <unordered_set>

namespace {

/// Registers all lists of handlers, from any thread, so that they can be counted.
class Counted {
public:
    Counted() {
        const std::lock_guard guard(All().lock);
        All().lists.insert(this);
    }
    Counted(const Counted&) : Counted() {}
    virtual ~Counted() {
        const std::lock_guard guard(All().lock);
        All().lists.erase(this);
    }
    virtual size_t Living() const = 0;

    struct Registry {
        std::mutex lock;
        std::unordered_set<const Counted*> lists;
    };
    static Registry& All() {
        static Registry& all = *new Registry; // never destroyed, as static events may still use it at exit
        return all;
    }
};

template <class Handler>
struct HandlerList final : std::vector<Handler>, Counted {
    size_t Living() const override {
        return std::ranges::count_if(*this, [](const Handler& each) { return !each.life.Ended(); });
    }
};

} // namespace

size_t HandlerCount() {
    const std::lock_guard guard(Counted::All().lock);
    size_t count = 0;
    for (const Counted* each : Counted::All().lists) count += each->Living();
    return count;
}

// While an event fires, its handlers stay in the old list, and changes go to a copy.
std::vector<SignalCore::Handler>& SignalCore::ToChange() {
    using List = HandlerList<Handler>;
    if (!handlers) handlers = std::make_shared<List>();
    else if (handlers.use_count() > 1) handlers = std::make_shared<List>(static_cast<const List&>(*handlers));
    return *handlers;
}

size_t SignalCore::Count() const {
    return handlers ? std::ranges::count_if(*handlers, [](const Handler& each) { return !each.life.Ended(); }) : 0;
}

void SignalCore::Push(Life life, const Key& key, std::unique_ptr<CallbackBase> function) {
    // Removes ended handlers only when the list is full. The old list is freed last, as its destructors may do
    // anything.
    const auto old = handlers && handlers->size() == handlers->capacity() ? std::move(handlers) : nullptr;
    std::vector<Handler>& list = ToChange();
    if (old) {
        std::ranges::copy_if(*old, std::back_inserter(list), [](const Handler& each) { return !each.life.Ended(); });
        list.reserve(2 * list.size() + 1);
    }
    list.push_back({life, key, std::move(function)});
}

int SignalCore::Push(Life life, std::unique_ptr<CallbackBase> function) {
    static int last = 0;
    Push(life, {static_cast<size_t>(++last), 0, nullptr}, std::move(function));
    return last;
}

void SignalCore::DropFirst(auto matches) {
    if (!handlers) return;
    const auto index = std::ranges::find_if(*handlers, matches) - handlers->begin();
    if (index == std::ssize(*handlers)) return;
    std::vector<Handler>& list = ToChange();
    const Handler removed = std::move(list[index]);
    list.erase(list.begin() + index);
}

void SignalCore::Drop(Life life, const Key& key) {
    DropFirst([&](const Handler& each) { return each.life == life && each.key == key; });
}

void SignalCore::Remove(int number) {
    const Key key{static_cast<size_t>(number), 0, nullptr};
    DropFirst([&](const Handler& each) { return each.key == key; });
}

void SignalCore::RemoveOwner(const Mortal* owner) {
    if (!handlers) return;
    const auto old = handlers;
    std::erase_if(ToChange(), [life = Life(owner)](const Handler& each) { return each.life == life; });
}
