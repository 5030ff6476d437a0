#pragma once
#include "engine/BigEndian.h"
#include "engine/net/GSObject.h"

/// Writes numbers as the bytes of a message, each with the size of its type: `Packed(uint8_t{1}, cid, int16_t{7})`.

template <class... T>
void Append(ByteArray& array, T... values) {
    (BigEndian::Append(array.Bytes, values), ...);
}

template <class... T>
std::shared_ptr<ByteArray> Packed(T... values) {
    const auto array = std::make_shared<ByteArray>();
    Append(*array, values...);
    return array;
}
