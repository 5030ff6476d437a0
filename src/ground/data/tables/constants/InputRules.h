#pragma once
#include <string_view>

/// Rules for checking what players type.
namespace Constants {

/// These characters are ignored when checking whether a prohibited word is part of a longer one.
inline constexpr std::u16string_view SpecialCharacter = u"~!@#$%^&*()_/*-+.={}[]<>,?|'\"";

// Regular expressions for signing in. A password has eight or more letters and digits, with at least one of each.
inline constexpr char whiteSpaceValidPattern[] = R"(\s)";
inline constexpr char emailPWValidPattern[] = R"(^(?=.*[A-Za-z])(?=.*\d)[A-Za-z\d]{8,}$)";
// A plain or quoted name, "@", and either labels separated by dots or an IPv4 address in brackets.
inline constexpr char emailIDValidPattern[] =
    R"(^([\w!#$%&'*+/=?^`{|}~-]+(\.[\w!#$%&'*+/=?^`{|}~-]+)*|"([^"\\]|\\.)+"))"
    R"(@(([A-Za-z\d]([A-Za-z\d-]*[A-Za-z\d])?\.)+[A-Za-z\d]([A-Za-z\d-]*[A-Za-z\d])?)"
    R"(|\[\d{1,3}(\.\d{1,3}){3}\])$)";

} // namespace Constants
