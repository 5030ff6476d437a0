#pragma once
#include <string>

namespace UserGameSettings {

/// How many potions the hero drinks at once; 1 if there is no hero.
int GetUsePotionCount();
void SetUsePotionCount(int value);
std::string GetUsePotionCountAtOnceKey(int characterID);

} // namespace UserGameSettings
