#include "engine/net/Url.h"

#include "engine/Format.h"

std::string EscapeUrl(std::string_view text) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    std::string escaped;
    for (const char each : text)
        escaped +=
            plain.find(each) != plain.npos ? std::string(1, each) : Format("%{0:X2}", static_cast<uint8_t>(each));
    return escaped;
}
