#pragma once
#include <span>
#include <sys/types.h>
#include <type_traits>

/// The process beside this one. The first process of a test starts a second one, which runs the same test; what one
/// tells the other hears, in order. If either ends early, the other's next word throws.
class Twin {
public:
    Twin();
    ~Twin() { AwaitSecond(); } // the first process waits for the second, whose failures are its own
    Twin(const Twin&) = delete;

    bool IsFirst() const { return second != 0; }
    /// The first process may have to wait before it takes down what the second one still uses.
    void AwaitSecond();

    template <class T>
    void Tell(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        Send(std::as_bytes(std::span(&value, 1)));
    }
    template <class T>
    T Told() {
        static_assert(std::is_trivially_copyable_v<T>);
        T value{};
        Receive(std::as_writable_bytes(std::span(&value, 1)));
        return value;
    }

private:
    void Send(std::span<const std::byte> bytes);
    void Receive(std::span<std::byte> bytes);
    int line = -1;
    pid_t second = 0;
};
