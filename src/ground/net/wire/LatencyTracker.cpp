#include "ground/net/wire/LatencyTracker.h"

#include <numeric>

void LatencyTracker::LatencyInfo::Accumulate(float latency) {
    latencyQueue.Enqueue(latency);
    CalculateLatency();
}

void LatencyTracker::LatencyInfo::CalculateLatency() {
    // Drops the older half every five minutes, so that the average reflects the current connection.
    if ((DateTime::Now() - firstSetUpTime).TotalSeconds() > 300) {
        const auto half = static_cast<std::ptrdiff_t>(latencyQueue.size() / 2);
        latencyQueue.erase(latencyQueue.begin(), latencyQueue.begin() + half);
        firstSetUpTime = DateTime::Now();
    }
    const float sum = std::accumulate(latencyQueue.begin(), latencyQueue.end(), 0.0f);
    cachedLatency = latencyQueue.empty() ? 0 : sum / static_cast<float>(latencyQueue.size());
}

void LatencyTracker::LatencyInfo::Reset() {
    latencyQueue.clear();
    cachedLatency = 0;
    firstSetUpTime = DateTime::Now();
}

void LatencyTracker::Accumulate(const std::string& node, float latency) {
    latencyInfoDic.try_emplace(node, node).first->second.Accumulate(latency);
}
float LatencyTracker::GetLatency(const std::string& node) const {
    const auto found = latencyInfoDic.find(node);
    return found == latencyInfoDic.end() ? 0 : found->second.GetLatency();
}
void LatencyTracker::Reset(const std::string& node) {
    if (const auto found = latencyInfoDic.find(node); found != latencyInfoDic.end()) found->second.Reset();
}
void LatencyTracker::ResetAll() {
    for (auto& [node, info] : latencyInfoDic) info.Reset();
}
