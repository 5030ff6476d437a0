#pragma once
#include <cstddef>

// For tests and benchmarks that check whether closed windows leave handlers behind.

size_t HandlerCount();    // handlers of all events (engine/Signal.h) whose owners still exist
size_t SubscriberCount(); // subscriptions with an owner (engine/Observable.h)
