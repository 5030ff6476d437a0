#pragma once
#include <string>

namespace UserGameSettings {

/// How many potions the playing character drinks at once; 1 without one.
int GetUsePotionCount();
void SetUsePotionCount(int value);
std::string GetUsePotionCountAtOnceKey(int characterID);

} // namespace UserGameSettings
