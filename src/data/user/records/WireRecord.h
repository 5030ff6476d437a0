#pragma once
#include "engine/Errors.h"

#include <string>

/// Gives what `read` makes of a record of the server. If the record is absent, short or of wrong types, that is a
/// FormatError with its name.
auto ReadRecord(const char* name, const auto& source, auto read) {
    try {
        if (!source) throw AbsentError("it is missing");
        return read();
    } catch (const std::runtime_error& error) {
        throw FormatError(std::string("Malformed ") + name + ": " + error.what());
    }
}
