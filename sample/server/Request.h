#pragma once
#include "engine/net/GSObject.h"

/// A client's request. The server is strict: reading a missing key throws KeyError, to reveal clients that forget one.
class Request : public GSObject {
public:
    explicit Request(GSObject keys) : GSObject(std::move(keys)) {}
#define GS_ACCESS(name, label, T) \
    const T& Get##label(std::string_view key) const { return Get(key).Get<T>(); }
    GS_TYPES(GS_ACCESS)
#undef GS_ACCESS
};
