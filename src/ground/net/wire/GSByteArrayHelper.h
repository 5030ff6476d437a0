#pragma once
#include "engine/net/GSObject.h"

#include <functional>

/// Reads one value if enough bytes are left; otherwise reads nothing and calls `onShort`. Both callbacks are optional.
namespace GSHelper::GSByteArrayHelper {

template <class T>
void TryGet(ByteArray& array, const std::function<void(T)>& onValue, const std::function<void()>& onShort = {}) {
    if (array.BytesAvailable() < static_cast<int>(sizeof(T))) {
        if (onShort) onShort();
        return;
    }
    T value;
    if constexpr (std::is_same_v<T, bool>) value = array.ReadBool();
    else if constexpr (std::is_same_v<T, uint8_t>) value = array.ReadByte();
    else if constexpr (std::is_same_v<T, int16_t>) value = array.ReadShort();
    else if constexpr (std::is_same_v<T, int32_t>) value = array.ReadInt();
    else if constexpr (std::is_same_v<T, int64_t>) value = array.ReadLong();
    else if constexpr (std::is_same_v<T, float>) value = array.ReadFloat();
    else if constexpr (std::is_same_v<T, double>) value = array.ReadDouble();
    if (onValue) onValue(value);
}

} // namespace GSHelper::GSByteArrayHelper
