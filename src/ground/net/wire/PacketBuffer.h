#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

/// Reads little-endian values from bytes, without copying them. Reading past the end throws OutOfRangeError.
class DNReadBuffer {
public:
    explicit DNReadBuffer(std::span<const uint8_t> bytes) : bytes(bytes) {}

    uint8_t Get();
    std::vector<uint8_t> Get(int count); // fewer at the end of the data
    char16_t GetChar();
    int16_t GetShort();
    int32_t GetInt();
    int64_t GetLong();
    float GetFloat();
    double GetDouble();

private:
    template <class T>
    T Read();
    std::span<const uint8_t> bytes;
};

/// Writes little-endian values into a growing buffer.
class DNWriteBuffer {
public:
    DNWriteBuffer& write(uint8_t value);
    DNWriteBuffer& write(std::span<const uint8_t> values);
    DNWriteBuffer& writeChar(char16_t value);
    DNWriteBuffer& writeShort(int16_t value);
    DNWriteBuffer& writeInt(int32_t value);
    DNWriteBuffer& writeLong(int64_t value);
    DNWriteBuffer& writeFloat(float value);
    DNWriteBuffer& writeDouble(double value);

    /// Returns the written bytes. The buffer can't be used afterwards.
    std::vector<uint8_t> getData() { return std::move(bytes); }

private:
    template <class T>
    DNWriteBuffer& Append(T value);
    std::vector<uint8_t> bytes;
};
