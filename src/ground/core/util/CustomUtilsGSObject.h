#pragma once
#include "engine/net/GSObject.h"

#include <typeinfo>

/// Formats server messages for the log: one value per line, nested ones indented.
namespace CustomUtils {

std::string GetGSObjectString(const std::shared_ptr<GSObject>& obj);

void ParseGSObject(const std::shared_ptr<GSObject>& obj, std::string& builder, int level);
void ParseGSArray(const std::shared_ptr<GSArray>& array, std::string& builder, int level);
void GSDataWrapperString(std::string_view key, const GSDataWrapper& wrapper, std::string& builder, int level);

/// The type that holds values of this code; GSDataWrapper for an unknown code.
const std::type_info& GetType(GSDataType code);

/// The value under a key whatever its type; null if there is none.
inline const GSDataWrapper* GetObject(const std::shared_ptr<GSObject>& obj, std::string_view key) {
    return obj->Find(key);
}
template <class T>
const T& GetValue(const GSDataWrapper& wrapper) {
    return wrapper.Get<T>();
}

} // namespace CustomUtils
