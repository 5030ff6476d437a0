#pragma once
#include <string>
#include <string_view>

/// The whole file; empty if it can't be read.
std::string ReadFile(const std::string& path);

/// Replaces the file completely or not at all: the old one stays intact if this fails or the power goes out. Errors are
/// logged.
bool WriteFile(const std::string& path, std::string_view bytes);
