#pragma once
#include <string>

/// The translation next to a text file ("terms.ko.txt" for "terms.txt"), or the file itself if there is none.
std::string InLanguage(const std::string& file, const std::string& language);
