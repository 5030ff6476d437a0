#pragma once
#include <string>

/// The app's small key-value store. Changes apply immediately. They are written to disk by Save, and automatically when
/// the app goes to the background or ends. If a key is missing, or holds a text instead of a number or the other way
/// round, you get the fallback.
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
