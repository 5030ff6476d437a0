#pragma once
#include <string>

/// The device's first language, with a country if the setting has one: "ko", "zh-TW". Empty if unknown.
std::string SystemLanguage();
