#include "tests/support/ground/Mutated.h"

#include "tests/support/ground/LoggedErrors.h"

#include <array>
#include <cmath>

static void Change(GSDataWrapper& value, unsigned how, std::mt19937& random) {
    if (how == 1) value = std::string("x");
    else if (value.Is<std::shared_ptr<GSObject>>()) value = Mutated(*value.GetGSObject(), random);
    else if (value.Is<int>()) value = how % 2 ? static_cast<int>(random()) : value.GetInt() - 1;
    else if (value.Is<int64_t>()) value = std::array<int64_t, 3>{INT64_MAX, INT64_MIN, -1}[how % 3];
    else if (value.Is<int16_t>()) value = static_cast<int16_t>(random());
    else if (value.Is<uint8_t>()) value = static_cast<uint8_t>(random());
    else if (value.Is<float>()) value = std::array{NAN, INFINITY, -1e30f}[how % 3];
    else if (value.Is<std::shared_ptr<ByteArray>>() && !value.GetByteArray()->Bytes.empty()) {
        std::vector<uint8_t> bytes = value.GetByteArray()->Bytes;
        if (how == 2) bytes.resize(random() % bytes.size());
        else bytes[random() % bytes.size()] = static_cast<uint8_t>(random());
        value = std::make_shared<ByteArray>(bytes);
    } else if (value.Is<std::shared_ptr<GSArray>>() && value.GetGSArray()->Size() > 0) {
        std::vector<GSDataWrapper> elements(value.GetGSArray()->begin(), value.GetGSArray()->end());
        GSDataWrapper& hit = elements[random() % elements.size()];
        Change(hit, random() % 8, random);
        value = std::make_shared<GSArray>(elements);
    }
}

std::shared_ptr<GSObject> Mutated(const GSObject& message, std::mt19937& random) {
    std::vector<GSObject::Entry> entries(message.begin(), message.end());
    if (entries.empty()) return std::make_shared<GSObject>();
    const auto hit = entries.begin() + random() % entries.size();
    const unsigned how = random() % 8;
    if (how == 0) entries.erase(hit);
    else Change(hit->second, how, random);
    return std::make_shared<GSObject>(entries);
}

void AllowUnreadable() {
    for (const char* each : {"FormatError: ", "KeyError: ", "TypeError: ", "OutOfRangeError: ", "Bad ",
                             "Not find key: ", "no text ", " has no sprite ", "ItemData를 찾을 수 없습니다"})
        AllowError(each);
}
