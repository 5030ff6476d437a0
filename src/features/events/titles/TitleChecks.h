#pragma once
#include <functional>

class UserCharacterData;
struct TitleData;

/// Whether the hero currently uses the title.
bool CheckCurrUseCallName(const TitleData& title);
bool IsWornBy(const UserCharacterData& character, const TitleData& title);

/// Calls `callback` with whether the hero has earned the title: immediately, or for granted titles possibly after a
/// reply from the server. Not called if the title's condition is unknown.
void CheckAvailable(const TitleData& title, const std::function<void(bool)>& callback);
void CheckAvailable(const TitleData& title, UserCharacterData& character, const std::function<void(bool)>& callback);
