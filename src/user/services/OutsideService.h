#pragma once
#include "engine/Engine.h"
#include "engine/PerRun.h"

#include <memory>

/// What another company's kit offers on a phone. The platform's layer installs it for this run; where it doesn't, T
/// itself stands in, and its operations answer that they are unavailable. Answers may come on any thread.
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

/// A callback for a service: wherever it is called, the function runs on the main thread in the next frame, unless its
/// owner is gone by then.
template <class F>
auto OnMain(const Mortal* owner, F function) {
    return [bound = Bound(owner, std::move(function))](auto... args) { Engine::Post([=] { bound(args...); }); };
}
