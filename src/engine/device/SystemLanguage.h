#pragma once
#include <string>

/// The first language that the device is set to, with its country where it names one: "ko", "zh-TW". Empty if unknown.
std::string SystemLanguage();
