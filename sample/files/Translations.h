#pragma once
#include <string>

/// A text's translation stands beside it: "terms.ko.txt" beside "terms.txt". Where there is none, the text itself.
std::string InLanguage(const std::string& file, const std::string& language);
