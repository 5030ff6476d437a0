#include "ground/net/wire/PacketBuffer.h"

#include "engine/Errors.h"

#include <algorithm>
#include <bit>
#include <cstring>

static_assert(std::endian::native == std::endian::little);

template <class T>
T DNReadBuffer::Read() {
    if (bytes.size() < sizeof(T)) throw OutOfRangeError("The data ends before the value does");
    T value;
    std::memcpy(&value, bytes.data(), sizeof(T));
    bytes = bytes.subspan(sizeof(T));
    return value;
}

uint8_t DNReadBuffer::Get() { return Read<uint8_t>(); }
char16_t DNReadBuffer::GetChar() { return Read<char16_t>(); }
int16_t DNReadBuffer::GetShort() { return Read<int16_t>(); }
int32_t DNReadBuffer::GetInt() { return Read<int32_t>(); }
int64_t DNReadBuffer::GetLong() { return Read<int64_t>(); }
float DNReadBuffer::GetFloat() { return Read<float>(); }
double DNReadBuffer::GetDouble() { return Read<double>(); }

std::vector<uint8_t> DNReadBuffer::Get(int count) {
    if (count < 0) throw OutOfRangeError("A negative number of bytes was asked for");
    const auto taken = bytes.first(std::min(static_cast<size_t>(count), bytes.size()));
    bytes = bytes.subspan(taken.size());
    return {taken.begin(), taken.end()};
}

template <class T>
DNWriteBuffer& DNWriteBuffer::Append(T value) {
    const auto* first = reinterpret_cast<const uint8_t*>(&value);
    bytes.insert(bytes.end(), first, first + sizeof(T));
    return *this;
}

DNWriteBuffer& DNWriteBuffer::write(uint8_t value) { return Append(value); }
DNWriteBuffer& DNWriteBuffer::write(std::span<const uint8_t> values) {
    bytes.insert(bytes.end(), values.begin(), values.end());
    return *this;
}
DNWriteBuffer& DNWriteBuffer::writeChar(char16_t value) { return Append(value); }
DNWriteBuffer& DNWriteBuffer::writeShort(int16_t value) { return Append(value); }
DNWriteBuffer& DNWriteBuffer::writeInt(int32_t value) { return Append(value); }
DNWriteBuffer& DNWriteBuffer::writeLong(int64_t value) { return Append(value); }
DNWriteBuffer& DNWriteBuffer::writeFloat(float value) { return Append(value); }
DNWriteBuffer& DNWriteBuffer::writeDouble(double value) { return Append(value); }
