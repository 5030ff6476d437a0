#pragma once
#include "engine/Format.h"

#include <array>

class HexColor;
struct Color;
struct NpcDatas;

/// Checks of what players type, rich-text markup, and small text functions.
namespace CustomUtils {

bool IsNullOrWhiteSpace(std::string_view text);
bool IsNumber(std::string_view text); // digits only, at least one

/// Whether the characters of a name fit this edition. In most editions, one Latin, Thai, Korean, Chinese or Japanese
/// character is enough.
bool IsValidCJKText(std::string_view input);

std::string TrimeEnd0(std::string_view text);     // up to the first NUL
std::string TrimAll(std::string_view text);       // without any spaces
std::string TrimFrontLast(std::string_view text); // without spaces at both ends
/// Returns a line by its number, counted from 0, without spaces at its ends; empty if there is no such line.
std::string ReadLine(std::string_view text, unsigned lineNum);
std::string ReplaceFirst(std::string_view text, std::string_view search, std::string_view replace);
/// Adds a changing parameter to a URL, so that no cache replies.
std::string URLNoCache(std::string_view url);

// The text mesh's markup: "[FF6600]text[/c]", "[F60FF60F]text[/c]".
std::string ColorText(const FormatArgument& obj, const Color& color);
std::string StringColorForm(std::string_view text, const HexColor& colour);

// Rich text: "<color=red>text</color>".
std::string ColorText(std::string_view str, std::string_view color);
inline std::string Red(std::string_view text) { return ColorText(text, "red"); }
inline std::string Green(std::string_view text) { return ColorText(text, "green"); }
inline std::string Blue(std::string_view text) { return ColorText(text, "blue"); }
inline std::string Cyan(std::string_view text) { return ColorText(text, "cyan"); }
inline std::string Yellow(std::string_view text) { return ColorText(text, "Yellow"); }
inline std::string Orange(std::string_view text) { return ColorText(text, "Orange"); }
inline std::string Magenta(std::string_view text) { return ColorText(text, "Magenta"); }
std::string Resize(std::string_view text, int size);
inline std::string Small(std::string_view text) { return Resize(text, 9); }
inline std::string Medium(std::string_view text) { return Resize(text, 11); }
inline std::string Large(std::string_view text) { return Resize(text, 16); }
std::string Bold(std::string_view text);
std::string Italic(std::string_view text);

std::string GetNpcName(const NpcDatas* npc);

/// Days, hours, minutes and seconds.
std::array<int, 4> GetPassedTimeStringByMillSec(int64_t milliseconds);
int64_t CurrentTimeMillis(); // since 1970 UTC

} // namespace CustomUtils
