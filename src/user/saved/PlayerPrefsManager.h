#pragma once
#include <cstdint>
#include <functional>
#include <vector>

struct BookMarkData;

/// The small states that features keep on the device, other than the user's options. Each change is saved at once.
namespace PlayerPrefsManager {

inline constexpr const char* MinigameScoreKey = "Minigame_Score";
int GetMinigameScore();
void SetMinigameScore(int score);

bool MultiDungeonStateAuto();
void SetMultiDungeonStateAuto(bool isAuto);

// The market's bookmarks, of the signed-in account on its server.

std::string MarketBookMarkUserAccountKey();
std::vector<BookMarkData> GetMyMarketBookMark();
void AddMarketBookMark(const BookMarkData& data);
void RemoveMarketBookMark(const BookMarkData& data);
void ResetAllMarketBookMark();

// The serials of what is locked, for all accounts of the device.

inline constexpr const char *LockedItems = "LUI", *LockedPets = "LUP"; // the prefixes
std::vector<int64_t> GetLockupList(const std::string& prefix);
void AddLockUpItem(const std::string& prefix, int64_t tempKey);
void RemoveLockUpItem(const std::string& prefix, int64_t tempKey); // the last entry moves into the gap
void RemoveAllLockUpItems(const std::string& prefix);
void RemoveAllLockUpData();
void ActionForAllItems(const std::string& prefix, const std::function<void(int position)>& forLoopAction);

/// True once for each key on a device.
bool CheckAdbrixFirstTime(const std::string& key);

} // namespace PlayerPrefsManager
