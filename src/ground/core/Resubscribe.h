#pragma once
#include "engine/Signal.h"

/// Makes a member function the last handler of an event, and there only once.
template <class Event, class T, class Method>
void Resubscribe(Event& event, const Ref<T>& owner, Method method) {
    event.Remove(owner.Get(), method);
    event.Add(owner.Get(), method);
}
