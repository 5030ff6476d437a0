#pragma once
#include <exception>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

/// The exceptions that the game throws. The nearest routine, timer job, event handler or component call catches and
/// logs them.
struct AbsentError : std::runtime_error { using runtime_error::runtime_error; };
struct NotSupportedError : std::logic_error { using logic_error::logic_error; };
/// A key is missing from a map, or is already in it.
struct KeyError : std::runtime_error { using runtime_error::runtime_error; };
struct OutOfRangeError : std::runtime_error { using runtime_error::runtime_error; };
/// A value has another type than the caller expected.
struct TypeError : std::runtime_error { using runtime_error::runtime_error; };
struct FormatError : std::runtime_error { using runtime_error::runtime_error; }; // a text that can't be parsed

/// An invalid argument: what() returns the message, `argument` is the argument's name.
struct ArgumentError : std::runtime_error {
    explicit ArgumentError(const std::string& message, std::string argument = {})
        : runtime_error(message), argument(std::move(argument)) {}
    std::string argument;
};

struct TimeOutError : std::runtime_error { using runtime_error::runtime_error; };

/// A stored exception, used to reject promises and to fail observables. Every exception converts to a Failure; an empty
/// one only says that something failed.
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

/// A type's name as written in the code.
std::string TypeName(const std::type_info& type);
