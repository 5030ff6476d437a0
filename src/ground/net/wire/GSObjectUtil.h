#pragma once
#include "engine/net/GSObject.h"

/// Reads values from server messages. A missing object or key gives 0 or an empty text; a value of another type throws.
/// To fill whole records, use RecordMapping.h.
namespace GSObjectUtil {

inline bool continsKey(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return obj && obj->ContainsKey(key);
}

template <class T>
T GetOrDefault(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    const GSDataWrapper* value = obj ? obj->Find(key) : nullptr;
    return value ? value->Get<T>() : T{};
}
inline uint8_t GetByte(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return GetOrDefault<uint8_t>(obj, key);
}
inline int16_t GetShort(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return GetOrDefault<int16_t>(obj, key);
}
inline int32_t GetInt(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return GetOrDefault<int32_t>(obj, key);
}
inline int64_t GetLong(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return GetOrDefault<int64_t>(obj, key);
}
inline float GetFloat(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return GetOrDefault<float>(obj, key);
}
inline std::string GetString(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return GetOrDefault<std::string>(obj, key);
}

} // namespace GSObjectUtil
