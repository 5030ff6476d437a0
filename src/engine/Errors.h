#pragma once
#include <stdexcept>
#include <string>
#include <typeinfo>

/// The kinds of failure that the game's operations raise. Each ends at the nearest routine, timer job, event handler
/// or component call.
struct AbsentError : std::runtime_error { using runtime_error::runtime_error; };
struct NotSupportedError : std::logic_error { using logic_error::logic_error; };
struct KeyError : std::runtime_error { using runtime_error::runtime_error; };       // a map lacks the key, or has it already
struct OutOfRangeError : std::runtime_error { using runtime_error::runtime_error; };
struct TypeError : std::runtime_error { using runtime_error::runtime_error; };      // a value of another type was asked for
struct FormatError : std::runtime_error { using runtime_error::runtime_error; };    // a text that says nothing readable

/// A refused argument; what() holds the message, argument its name.
struct ArgumentError : std::runtime_error {
    explicit ArgumentError(const std::string& message, std::string argument = {})
        : runtime_error(message), argument(std::move(argument)) {}
    std::string argument;
};

/// A type's name as the code writes it.
std::string TypeName(const std::type_info& type);
