#include "engine/Format.h"

#include <charconv>

std::string TextOf(bool value) { return value ? "True" : "False"; }
std::string TextOf(int64_t value) { return std::to_string(value); }
std::string TextOf(uint64_t value) { return std::to_string(value); }
std::string TextOf(float value) { return std::to_string(value); }
std::string TextOf(double value) { return std::to_string(value); }
