#pragma once
#include "ground/core/Debugs.h"
#include "ground/net/wire/RecordReader.h"

/// Reads an array of records with their type's `Read`. Malformed records are logged and skipped.
///     memberList = ReadRows<GuildMember>("guild member", reply, "1");
template <class T>
std::vector<T> ReadRows(const char* name, const GSObject& reply, std::string_view key) {
    std::vector<T> rows;
    for (const auto& each : RecordReader(name, reply).Objects(key)) {
        try {
            rows.push_back(T::Read(*each));
        } catch (const FormatError& error) {
            Debugs::LogError(error.what());
        }
    }
    return rows;
}
