/*
 * Converts numbers to and from big-endian bytes. Read and Write copy the raw bits and pass them
 * through Swap, which is its own inverse and so serves both directions; Append grows a vector and
 * writes at its end.
 */
#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <type_traits>
#include <vector>

/// Numbers as bytes, the highest byte first.
namespace BigEndian {

// The unsigned type of the same size, which lets floats be swapped as well.
template <size_t Size>
using Bits =
    std::conditional_t<Size == 1, uint8_t,
                       std::conditional_t<Size == 2, uint16_t, std::conditional_t<Size == 4, uint32_t, uint64_t>>>;

template <class T>
Bits<sizeof(T)> Swap(Bits<sizeof(T)> bits) {
    if constexpr (std::endian::native == std::endian::big || sizeof(T) == 1) return bits;
    else if constexpr (sizeof(T) == 2) return __builtin_bswap16(bits);
    else if constexpr (sizeof(T) == 4) return __builtin_bswap32(bits);
    else return __builtin_bswap64(bits);
}

template <class T>
T Read(const uint8_t* from) {
    // Copied with memcpy, as from needn't be aligned for T. The caller must provide sizeof(T)
    // readable bytes.
    Bits<sizeof(T)> bits;
    std::memcpy(&bits, from, sizeof(bits));
    return std::bit_cast<T>(Swap<T>(bits));
}

template <class T>
void Write(uint8_t* to, T value) {
    const auto bits = Swap<T>(std::bit_cast<Bits<sizeof(T)>>(value));
    std::memcpy(to, &bits, sizeof(bits));
}

template <class T>
void Append(std::vector<uint8_t>& bytes, T value) {
    // Appending the uint16_t 0x0102 adds the bytes 01 and 02.
    bytes.resize(bytes.size() + sizeof(T));
    Write(bytes.data() + bytes.size() - sizeof(T), value);
}

} // namespace BigEndian
