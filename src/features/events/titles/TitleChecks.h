#pragma once
#include <functional>

class UserCharacterData;
struct TitleData;

/// Whether the playing character wears it.
bool CheckCurrUseCallName(const TitleData& title);
bool IsWornBy(const UserCharacterData& character, const TitleData& title);

/// Tells whether the playing character has earned it: at once, for a granted title perhaps after the server's answer,
/// and never for an unknown condition.
void CheckAvailable(const TitleData& title, const std::function<void(bool)>& callback);
void CheckAvailable(const TitleData& title, UserCharacterData& character, const std::function<void(bool)>& callback);
