#pragma once
#include "engine/Engine.h"
#include "engine/PerRun.h"

#include <memory>

/// A third-party SDK on a phone. The platform code installs the implementation for this run. Without one, T itself is
/// used, whose functions report that the service is unavailable. Callbacks may come on any thread.
template <class T>
class OutsideService : public Mortal {
public:
    virtual ~OutsideService() = default;

    static T& Instance() {
        if (!*installed) *installed = std::make_shared<T>();
        return **installed;
    }
    static void Install(std::shared_ptr<T> service) { *installed = std::move(service); }

private:
    inline static PerRun<std::shared_ptr<T>> installed;
};

/// Wraps a callback for such a service: it can be called from any thread, and the function runs on the main thread in
/// the next frame, unless its owner has been destroyed.
template <class F>
auto OnMain(const Mortal* owner, F function) {
    return [bound = Bound(owner, std::move(function))](auto... args) { Engine::Post([=] { bound(args...); }); };
}
