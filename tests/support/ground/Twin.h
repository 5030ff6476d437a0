#pragma once
#include <span>
#include <sys/types.h>
#include <type_traits>

/// Connects two processes that run the same test; the first one starts the second. Each receives the other's messages
/// in order. If one ends early, the other's next Tell or Told throws.
class Twin {
public:
    Twin();
    ~Twin() { AwaitSecond(); } // the first process waits for the second and reports its failure
    Twin(const Twin&) = delete;

    bool IsFirst() const { return second != 0; }
    /// Call it earlier if the first process must wait before it destroys something that the second one still uses.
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
