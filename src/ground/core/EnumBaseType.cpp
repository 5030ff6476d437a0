#include "ground/core/EnumBaseType.h"

#include "engine/Log.h"

void ReportMissingEnumKey(const std::string& key, const std::type_info& type) {
    PlatformLog::Error("Not find key: " + key + ", Check the static field: " + TypeName(type));
}

template <class Key>
bool EnumIndex<Key>::Add(Key key, const void* row) { return rows.insert_or_assign(key, row).second; }
template <class Key>
const void* EnumIndex<Key>::Find(Key key) const {
    const auto found = rows.find(key);
    return found == rows.end() ? nullptr : found->second;
}
template class EnumIndex<std::string_view>;
template class EnumIndex<uint64_t>;
