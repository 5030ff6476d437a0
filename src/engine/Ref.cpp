#include "engine/Ref.h"

#include "engine/Errors.h"
#include "engine/PlaceOfUse.h"

#include <array>
#include <cxxabi.h>
#include <memory>
#include <mutex>
#include <vector>

namespace {

// Slots are never freed, so a Ref can always read its slot. They are used again, but ids aren't.
struct Slots {
    std::mutex lock; // table loaders create objects on worker threads
    std::vector<std::unique_ptr<std::array<std::atomic<int>, 1024>>> chunks;
    std::vector<std::atomic<int>*> free;
    int lastId = 0;

    std::atomic<int>* Take(int& id) {
        std::lock_guard guard(lock);
        if (free.empty()) {
            auto& chunk = *chunks.emplace_back(std::make_unique<std::array<std::atomic<int>, 1024>>());
            for (auto slot = chunk.rbegin(); slot != chunk.rend(); ++slot) free.push_back(&*slot);
        }
        auto* slot = free.back();
        free.pop_back();
        id = ++lastId;
        *slot = id;
        return slot;
    }
    void Give(std::atomic<int>* slot) {
        std::lock_guard guard(lock);
        free.push_back(slot);
    }
};

Slots& AllSlots() {
    static Slots& slots = *new Slots; // never destroyed, as static objects may still use it at exit
    return slots;
}

} // namespace

Mortal::Mortal() { slot = AllSlots().Take(id); }

void Mortal::EndLife() {
    if (*slot != id) return;
    *slot = 0;
    AllSlots().Give(slot);
}

std::string TypeName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? name.get() : type.name();
}

std::string Failure::Message() const {
    if (const auto* error = As<std::exception>()) return error->what();
    return thrown ? "unknown exception" : "no reason given";
}

std::string (*placeOfUse)();

void ThrowAbsent(const std::type_info& type) {
    throw AbsentError(TypeName(type) + " is absent" + (placeOfUse ? placeOfUse() : ""));
}
