#pragma once
#include <utility>

/// A variable that is reset to its initial value when its span ends. Span 0 is one run of the app. Each higher span is
/// part of the lower ones and ends with them.
class PerSpanBase {
public:
    static void End(int span);
    PerSpanBase(const PerSpanBase&) = delete;

protected:
    explicit PerSpanBase(int span);
    ~PerSpanBase();
    virtual void Reset() = 0;

private:
    const int span;
    PerSpanBase* next;
    PerSpanBase* previous = nullptr;
};

template <class T, int Span>
class PerSpan : PerSpanBase {
public:
    PerSpan() : PerSpanBase(Span) {}
    explicit(Span == 0) PerSpan(T initial) : PerSpanBase(Span), value(initial), initial(std::move(initial)) {}
    T& operator*() { return value; }
    const T& operator*() const { return value; }
    T* operator->() { return &value; }
    const T* operator->() const { return &value; }

    // It can be read and assigned like the value itself.
    operator T&() { return value; }
    operator const T&() const { return value; }
    PerSpan& operator=(T now) {
        value = std::move(now);
        return *this;
    }

private:
    void Reset() override { value = initial; }
    T value{};
    T initial{};
};

/// A static variable that is reset at the end of each run of the app. Every static that holds game state must be one,
/// so that each test starts afresh. For the state of an account or a hero, see `ground/core/PerHero.h`.
template <class T>
using PerRun = PerSpan<T, 0>;
