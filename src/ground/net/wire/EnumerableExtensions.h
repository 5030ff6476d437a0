#pragma once
#include "engine/net/GSObject.h"

#include <ranges>

namespace EnumerableExtensions {

/// Iterates over the objects in a reply's array. An empty element gives null; a value of another type throws when it is
/// reached.
///     for (const auto& entry : EnumerableExtensions::AsEnumerable(reply->GetGSArray("1"))) Add(entry->GetInt("1"));
inline auto AsEnumerable(std::shared_ptr<GSArray> array) {
    const GSArray& values = *array;
    return std::views::transform(values, [kept = std::move(array)](const GSDataWrapper& value) {
        return value.Type() == GSDataType::NONE ? nullptr : value.GetGSObject();
    });
}

} // namespace EnumerableExtensions
