#pragma once
#include <cstdint>
#include <functional>
#include <vector>

struct BookMarkData;

/// Small values that features store on the device, apart from the player's options. Each change is saved immediately.
namespace PlayerPrefsManager {

inline constexpr const char* MinigameScoreKey = "Minigame_Score";
int GetMinigameScore();
void SetMinigameScore(int score);

bool MultiDungeonStateAuto();
void SetMultiDungeonStateAuto(bool isAuto);

// The market bookmarks of the signed-in account on its server.

std::string MarketBookMarkUserAccountKey();
std::vector<BookMarkData> GetMyMarketBookMark();
void AddMarketBookMark(const BookMarkData& data);
void RemoveMarketBookMark(const BookMarkData& data);
void ResetAllMarketBookMark();

// The serial numbers of locked items and pets, for all accounts on the device.

inline constexpr const char *LockedItems = "LUI", *LockedPets = "LUP"; // prefixes of their keys
std::vector<int64_t> GetLockupList(const std::string& prefix);
void AddLockUpItem(const std::string& prefix, int64_t tempKey);
// the last entry moves to the position of the removed one
void RemoveLockUpItem(const std::string& prefix, int64_t tempKey);
void RemoveAllLockUpItems(const std::string& prefix);
void RemoveAllLockUpData();
void ActionForAllItems(const std::string& prefix, const std::function<void(int position)>& forLoopAction);

/// True only the first time it is called for a key on this device.
bool CheckAdbrixFirstTime(const std::string& key);

} // namespace PlayerPrefsManager
