#pragma once
#include "engine/Signal.h"

/// Subscribes a member function as the last handler of an event. If it was subscribed before, it isn't added twice.
template <class Event, class T, class Method>
void Resubscribe(Event& event, const Ref<T>& owner, Method method) {
    event.Remove(owner.Get(), method);
    event.Add(owner.Get(), method);
}
