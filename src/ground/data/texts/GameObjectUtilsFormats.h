#pragma once
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/Vector.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/CommonUtilText.h"

/// Formats the game's values for the player.
namespace GameObjectUtils {

inline std::string PutComma(int strTarget) { return CommonUtil::StringFormat(strTarget); }

/// Despite its name, cuts the decimals off: 2.7 gives 2.
inline int CeilToInt(float fTarget) { return ToInt(fTarget + 1e-10f); }
inline int ToPercentInt(float fTarget) { return CeilToInt(fTarget * 100); }
inline int ToPermilInt(float fTarget) { return CeilToInt(fTarget * 1000); }
inline float ToDecimalFloat(int nTarget) { return nTarget * 0.1f; }
inline float ToPercentFloat(int nTarget) { return nTarget * 0.01f; }
inline float ToPermilFloat(int nTarget) { return nTarget * 0.001f; }

inline std::string AppendLine(std::string msg) { return msg + '\n'; }
inline std::string AppendSpace(std::string msg) { return msg + ' '; }

/// "RRGGBBFF": always opaque, whatever the colour's alpha.
inline std::string ToRGBHex(Color c) {
    const auto byte = [](float channel) { return ToInt(std::clamp(channel, 0.f, 1.f) * 255); };
    return Format("{0:X2}{1:X2}{2:X2}FF", byte(c.r), byte(c.g), byte(c.b));
}

// Puts a text into a colour or size tag. An empty text stays empty.
inline std::string ColorForm(std::string_view strTarget, const HexColor& color) {
    return CommonUtil::StringColorForm(strTarget, color);
}
inline std::string ColorForm(std::string_view strTarget, std::string_view colorText) {
    return CommonUtil::StringColorForm(strTarget, colorText);
}
inline std::string ColorForm(std::string_view target, Color color) {
    return ColorForm(target, HexColor(ToRGBHex(color)));
}
inline std::string SizeForm(std::string_view strTarget, int nSize) {
    return CommonUtil::StringSizeForm(strTarget, TextOf(nSize));
}

constexpr Color DecimalCode(int R, int G, int B) { return {R / 255.f, G / 255.f, B / 255.f, 1}; }
constexpr Color LightBlue() { return DecimalCode(173, 216, 230); }
constexpr Color LightRed() { return DecimalCode(250, 128, 114); }
constexpr Color LightGreen() { return DecimalCode(144, 238, 144); }

} // namespace GameObjectUtils
