#pragma once
#include <functional>
#include <type_traits>

namespace ExtensionMethods {

/// Calls `func` with `object` and returns its result. If `object` is null, calls `ifNull`, if set, and returns a
/// default value.
///     int level = IfNotNull(pet, [](auto& pet) { return pet->Level(); });
template <class T, class Func>
std::invoke_result_t<Func, const T&> IfNotNull(const T& object, Func func, const std::function<void()>& ifNull = {}) {
    if (object) return func(object);
    if (ifNull) ifNull();
    return std::invoke_result_t<Func, const T&>();
}

} // namespace ExtensionMethods
