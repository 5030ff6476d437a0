#pragma once
#include <cstddef>

// For tests and benchmarks that look for what windows leave behind.

size_t HandlerCount();    // of all events (engine/Signal.h), whose owners live
size_t SubscriberCount(); // with an owner (engine/Observable.h)
