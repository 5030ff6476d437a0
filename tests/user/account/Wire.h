#pragma once
#include "engine/net/GSObject.h"

/// Hand-written records; each value is sent with its own type.
inline std::shared_ptr<GSObject> Keys(std::vector<GSObject::Entry> entries) {
    return std::make_shared<GSObject>(std::move(entries));
}
inline std::shared_ptr<ByteArray> Raw(std::vector<uint8_t> bytes) { return std::make_shared<ByteArray>(bytes); }
inline std::shared_ptr<GSArray> ArrayOf(std::vector<GSDataWrapper> values) { return std::make_shared<GSArray>(values); }
using U8 = uint8_t;
using I16 = int16_t;
using I64 = int64_t;
using Str = std::string;
