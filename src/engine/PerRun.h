#pragma once
#include <utility>

/// A variable that returns to its initial value when its span ends. Span 0 is one run of the app; each higher one lies
/// within those below it, and ends with them.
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

    // A member reads and is written like the value itself.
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

/// A class-wide variable that belongs to one run of the app. Every static that game state is kept in is one, so that
/// each test starts from nothing. What belongs to an account or a hero says so: `ground/core/PerHero.h`.
template <class T>
using PerRun = PerSpan<T, 0>;
