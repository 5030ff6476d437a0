#pragma once
#include <string>
#include <string_view>

/// Escapes a text for use in an address: everything except letters, digits and "-._~" becomes %XX.
std::string EscapeUrl(std::string_view text);
