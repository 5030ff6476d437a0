#pragma once
#include <functional>

/// A few threads for work that would delay a frame. Most callers want OnWorker (engine/Observable.h), which passes the
/// result to the main thread.
namespace Workers {

/// Queues a function, which must not use data that the main thread may change meanwhile. Exceptions are logged. When
/// the run ends, waiting functions are dropped, and running ones finish first.
void Run(std::function<void()> job);

/// For tests that must run the same way each time: until the run ends, functions run on the main thread, at the start
/// of the next frame or as many frames later as `delay` returns for each.
void StayOnMainThread(bool stay = true, std::function<int()> delay = {});

} // namespace Workers
