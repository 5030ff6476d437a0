#pragma once
#include "engine/Vector.h"

#include <string>
#include <string_view>
#include <vector>

class HexColor;

/// Markup of the text mesh, formatting of numbers and percentages, and plain text files.
namespace CommonUtil {

inline constexpr bool g_bUsePlusOption = true;        // item stats are shown with the bonus of enchanting and grinding
inline constexpr int LACONFIG_PET_MAX_LEVEL = 60;     // the last level of the normal pet attack curve
inline constexpr int LACONFIG_PET_TRANS_INTERVAL = 4; // how many levels the curve has above LACONFIG_PET_MAX_LEVEL

/// Orders equal keys by insertion: the later one is the greater. (A std::multimap does this automatically.)
template <class TKey>
struct DuplicateKeyComparer {
    static int Compare(const TKey& x, const TKey& y) { return x < y ? -1 : 1; }
};

// Markup: "[F60FF60F]text[/c]" and "[f20]text[/f]". An empty text stays empty.
std::string StringColorForm(std::string_view text, const HexColor& colour);
std::string StringColorForm(std::string_view text, std::string_view colourCode);
std::string StringSizeForm(std::string_view text, std::string_view size);

/// One hexadecimal digit per channel, "F60F". The text mesh's code has a top and a bottom colour: "F60FF60F".
std::string Color32ToHexColorString(Color32 colour);
std::string Color32ToFontString(Color32 colour);
std::string Color32ToFontString(Color32 top, Color32 bottom);

std::string StringFormat(int value);            // 1,234,567
std::string StringFormat(int value, int width); // 007

/// Replaces "{0}", "{1}", ... by the values.
std::string ReplaceString(std::string_view text, std::string_view a);
std::string ReplaceString(std::string_view text, std::string_view a, std::string_view b);
std::string ReplaceString(std::string_view text, const std::vector<std::string>& values);

std::string GetEnchantCountTail(int count); // " +3", or empty
/// The percentage of two numbers, cut off after six decimals; 0 if the whole is 0. An empty format gives the shortest
/// form.
std::string GetPercentText(int64_t part, int64_t whole, std::string_view format);
std::string GetPercentText(float percent, bool isMaxLevel);
std::string ConvertBytesToMBText(int64_t size); // rounded up: 0.01 for one byte

/// Round up or down to a number of decimals. They calculate in decimal, so 1.1 stays 1.1.
float Ceiling(float value, int places);
float Floor(float value, int places);

/// Scales a number of bytes to a larger unit. `exponent` is the number of divisions by 1024 (binary) or 1000, at most
/// 6.
void ParseToSizeInBytes(int64_t size, int64_t& scaled, int& exponent, bool binary, int maxExponent);

inline bool ValidateCID(int characterId) { return characterId != 0; }
bool ValidateHexString(std::string_view s); // eight digits
bool CheckHexCode(std::string_view s);      // 0-9 and A-F only
constexpr bool BitFieldGet(int bits, int n) { return bits >> (n & 31) & 1; }

/// The last URL in a text.
std::string GetHyperLink(std::string_view text);

/// Text files in the app's own folder. `path` doesn't include the ".txt". Throws ArgumentError for a path outside of
/// the folder.
void WriteStringToTextFile(std::string_view path, std::string_view text);
std::string ReadStringFromTextFile(std::string_view path); // the first line; empty if there is no file

} // namespace CommonUtil
