#pragma once
#include <functional>

/// A few threads for work that would hold up a frame. Most callers want OnWorker (engine/Observable.h), which brings
/// the result back to the main thread.
namespace Workers {

/// Queues a function; it touches nothing that the main thread may change meanwhile. What it throws is logged. The end
/// of the run drops what hasn't begun and waits for the rest.
void Run(std::function<void()> job);

/// For tests that must go the same way each time: for the rest of the run the main thread does the jobs, each at the
/// start of a frame: the next one, or as many later as `delay` says of each.
void StayOnMainThread(bool stay = true, std::function<int()> delay = {});

} // namespace Workers
