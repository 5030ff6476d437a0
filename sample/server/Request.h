#pragma once
#include "engine/net/GSObject.h"

/// What a client asks with. The server is strict: a key that is missing throws KeyError, so a client that forgets one is
/// found out.
class Request : public GSObject {
public:
    explicit Request(GSObject keys) : GSObject(std::move(keys)) {}
#define GS_ACCESS(name, label, T) \
    const T& Get##label(std::string_view key) const { return Get(key).Get<T>(); }
    GS_TYPES(GS_ACCESS)
#undef GS_ACCESS
};
