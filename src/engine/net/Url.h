#pragma once
#include <string>
#include <string_view>

/// A text as part of an address: all but letters, digits and "-._~" as %XX.
std::string EscapeUrl(std::string_view text);
