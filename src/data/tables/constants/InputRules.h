#pragma once
#include <string_view>

/// What typed texts are checked against.
namespace Constants {

/// What may stand between the letters of a prohibited word and its neighbours.
inline constexpr std::u16string_view SpecialCharacter = u"~!@#$%^&*()_/*-+.={}[]<>,?|'\"";

// Regular expressions for signing in. A password has eight or more letters and digits, and at least one of each.
inline constexpr char whiteSpaceValidPattern[] = R"(\s)";
inline constexpr char emailPWValidPattern[] = R"(^(?=.*[A-Za-z])(?=.*\d)[A-Za-z\d]{8,}$)";
inline constexpr char emailIDValidPattern[] =
    R"(^([\w!#$%&'*+/=?^`{|}~-]+(\.[\w!#$%&'*+/=?^`{|}~-]+)*|"([^"\\]|\\.)+"))"  // plain or quoted
    R"(@(([A-Za-z\d]([A-Za-z\d-]*[A-Za-z\d])?\.)+[A-Za-z\d]([A-Za-z\d-]*[A-Za-z\d])?)" // labels
    R"(|\[\d{1,3}(\.\d{1,3}){3}\])$)";                                           // or an address

} // namespace Constants
