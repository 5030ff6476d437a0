#include "engine/Workers.h"

#include "engine/Engine.h"
#include "engine/PerRun.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {

std::mutex jobsLock; // guards everything below
std::condition_variable wake;
std::deque<std::function<void()>> jobs;
std::vector<std::thread> threads;
size_t idle = 0;
PerRun<bool> started, closed, onMainThread;
PerRun<std::function<int()>> delayOnMainThread;

void Work() {
    std::unique_lock guard(jobsLock);
    while (true) {
        idle++;
        wake.wait(guard, [] { return *closed || !jobs.empty(); });
        idle--;
        if (*closed) return;
        auto job = std::move(jobs.front());
        jobs.pop_front();
        guard.unlock();
        try {
            job();
        } catch (...) {
            PlatformLog::CurrentException("worker");
        }
        Engine::Post([job = std::move(job)] {}); // frees what the job holds on the main thread
        guard.lock();
    }
}

void Stop() {
    std::deque<std::function<void()>> dropped;
    {
        std::lock_guard guard(jobsLock);
        *closed = true;
        dropped.swap(jobs);
    }
    wake.notify_all();
    for (std::thread& thread : threads) thread.join();
    threads.clear();
}

void DoLater(std::function<void()> job, int frames) {
    if (frames <= 0) return Engine::Post(std::move(job));
    Engine::Post([job = std::move(job), frames] { DoLater(job, frames - 1); });
}

} // namespace

void Workers::StayOnMainThread(bool stay, std::function<int()> delay) {
    *onMainThread = stay;
    *delayOnMainThread = std::move(delay);
}

void Workers::Run(std::function<void()> job) {
    if (*onMainThread) return DoLater(std::move(job), *delayOnMainThread ? (*delayOnMainThread)() : 0);
    static const size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 8u);
    std::lock_guard guard(jobsLock);
    if (*closed || !Engine::IsPlaying()) return;
    if (!std::exchange(*started, true)) Engine::OnEnding().Add(nullptr, Stop);
    jobs.push_back([job = std::move(job), task = std::make_shared<Engine::BackgroundTask>()] { job(); });
    if (jobs.size() > idle && threads.size() < most) threads.emplace_back(Work);
    wake.notify_one();
}
