#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// One column of a comma-separated row. The value is in the member of the matching type; Float has none.
struct ReadableCommand {
    enum class Type : int { Int = 0, String = 1, Byte = 2, Float = 3 };
    Type type = Type::Int;
    std::string name;
    int valueInt = 0;
    uint8_t valueByte = 0;
    std::string valueString;
};

/// A record that can be read from a comma-separated row: it lists its columns and takes their values by position. This
/// is a concept instead of a base class, so that records stay plain: `static_assert(IReadable<LayerTileData>);`
template <class T>
concept IReadable = requires(T record, std::vector<ReadableCommand> list) {
    list = record.ReadByCsv();
    record.ApplyReadableCommand(list);
};
