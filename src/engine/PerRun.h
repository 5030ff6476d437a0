#pragma once
#include <utility>

/// A class-wide variable that belongs to one run of the app: it returns to its initial value when the run ends.
/// Every static that game state is kept in is one, so that each test starts from nothing.
class PerRunBase {
public:
    static void ResetAll();
    PerRunBase(const PerRunBase&) = delete;

protected:
    PerRunBase();
    ~PerRunBase();
    virtual void Reset() = 0;

private:
    PerRunBase* next;
    PerRunBase* previous = nullptr;
};

template <class T>
class PerRun : PerRunBase {
public:
    PerRun() = default;
    explicit PerRun(T initial) : value(initial), initial(std::move(initial)) {}
    T& operator*() { return value; }
    T* operator->() { return &value; }

private:
    void Reset() override { value = initial; }
    T value{};
    T initial{};
};
