#pragma once
#include "engine/net/GSObject.h"

#include <typeinfo>

/// Server messages as text for the log, a line a value, nested ones indented.
namespace CustomUtils {

std::string GetGSObjectString(const std::shared_ptr<GSObject>& obj);

void ParseGSObject(const std::shared_ptr<GSObject>& obj, std::string& builder, int level);
void ParseGSArray(const std::shared_ptr<GSArray>& array, std::string& builder, int level);
void GSDataWrapperString(std::string_view key, const GSDataWrapper& wrapper, std::string& builder, int level);

/// What holds values of a type; GSDataWrapper, which holds any, for none.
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
