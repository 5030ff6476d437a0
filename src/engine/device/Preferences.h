#pragma once
#include <string>

/// The app's small key-value store. What is set counts at once; it reaches the disk with Save, and by itself when the
/// app goes to the background or ends. A key that is missing, or holds a text where a number is asked
/// for or the other way round, gives the fallback.
namespace Preferences {

bool Has(const std::string& key);
int GetInt(const std::string& key, int fallback = 0);
float GetFloat(const std::string& key, float fallback = 0);
std::string GetText(const std::string& key, const std::string& fallback = {});

void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetText(const std::string& key, const std::string& value);
void Remove(const std::string& key);
void Clear();

void Save();

} // namespace Preferences
