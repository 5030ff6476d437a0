#pragma once
#include "engine/DateTime.h"

#include <deque>
#include <map>
#include <utility>
#include <string>

/// A queue with a fixed size: when it is full, each new item removes the oldest one.
template <class T>
class FixedSizeQueue : public std::deque<T> {
public:
    explicit FixedSizeQueue(int queueSize) : fixedQueueSize(queueSize) {}
    void Enqueue(T item) {
        this->push_back(std::move(item));
        if (static_cast<int>(this->size()) > fixedQueueSize) this->pop_front();
    }
    int fixedQueueSize;
};

/// The average round-trip time to each server in milliseconds, from its latest samples. Servers are identified by
/// address.
class LatencyTracker {
public:
    class LatencyInfo {
    public:
        explicit LatencyInfo(std::string node) : Node(std::move(node)) {}
        void Accumulate(float latency);
        float GetLatency() const { return cachedLatency; }
        void Reset();

        std::string Node;

    private:
        void CalculateLatency();
        DateTime firstSetUpTime = DateTime::Now();
        FixedSizeQueue<float> latencyQueue{120};
        float cachedLatency = 0;
    };

    void Accumulate(const std::string& node, float latency);
    float GetLatency(const std::string& node) const; // 0 for an unknown server
    bool HasNode(const std::string& node) const { return latencyInfoDic.contains(node); }
    void Reset(const std::string& node);
    void ResetAll();

private:
    std::map<std::string, LatencyInfo> latencyInfoDic;
};
