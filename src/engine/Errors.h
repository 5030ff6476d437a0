#pragma once
#include <exception>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

/// The kinds of failure that the game's operations raise. Each ends at the nearest routine, timer job, event handler
/// or component call.
struct AbsentError : std::runtime_error { using runtime_error::runtime_error; };
struct NotSupportedError : std::logic_error { using logic_error::logic_error; };
struct KeyError : std::runtime_error {
    using runtime_error::runtime_error;
}; // a map lacks the key, or has it already
struct OutOfRangeError : std::runtime_error { using runtime_error::runtime_error; };
struct TypeError : std::runtime_error {
    using runtime_error::runtime_error;
}; // a value of another type was asked for
struct FormatError : std::runtime_error { using runtime_error::runtime_error; };    // a text that says nothing readable

/// A refused argument; what() holds the message, argument its name.
struct ArgumentError : std::runtime_error {
    explicit ArgumentError(const std::string& message, std::string argument = {})
        : runtime_error(message), argument(std::move(argument)) {}
    std::string argument;
};

struct TimeOutError : std::runtime_error { using runtime_error::runtime_error; };

/// An exception kept for later: what promises are rejected and observables fail with. Every exception converts to one;
/// an empty one says only that something failed.
class Failure {
public:
    Failure() = default;
    template <class E>
    requires std::is_base_of_v<std::exception, E> Failure(E error)
        : thrown(std::make_exception_ptr(std::move(error))) {}
    /// The exception being handled; call it inside a catch block.
    static Failure Current() {
        Failure failure;
        failure.thrown = std::current_exception();
        return failure;
    }
    /// The exception if it is an E, else null.
    template <class E> const E* As() const {
        if (thrown) try {
                std::rethrow_exception(thrown);
            } catch (const E& error) {
                return &error; // lives as long as this failure
            } catch (...) {
            }
        return nullptr;
    }
    std::string Message() const;

private:
    std::exception_ptr thrown;
};

/// A type's name as the code writes it.
std::string TypeName(const std::type_info& type);
