#pragma once
#include <functional>

/// A few threads for work that would hold up a frame. Most callers want OnWorker (engine/Observable.h), which brings
/// the result back to the main thread.
namespace Workers {

/// Queues a function; it touches nothing that the main thread may change meanwhile. What it throws is logged. The end
/// of the run drops what hasn't begun and waits for the rest.
void Run(std::function<void()> job);

} // namespace Workers
