#include "engine/Routine.h"

std::suspend_always Routine::promise_type::yield_value(Routine routine) {
    if (!routine) return yield_value(nullptr);
    inner = std::make_unique<Routine>(std::move(routine));
    return {};
}

void Routine::StepInner() const {
    promise_type& state = handle.promise();
    while (state.inner) {
        try {
            if (state.inner->Step()) {
                state.current = state.inner->Current();
                return;
            }
        } catch (...) { // an exception in the inner routine also ends this one
            state.thrown = std::current_exception();
            struct Passing : Mortal {} passing;
            state.self = &passing;
        }
        state.inner.reset();
        if (!Finished()) handle.resume();
    }
}
