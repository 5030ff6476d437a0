#pragma once
#include <string>

/// Folders, preference keys and save-file names that several subsystems share.
namespace cResource {

/// The app's temporary cache folder. It contains the databases, and those save files that the server can replace.
std::string TemporaryCachePath();
/// The path of a save file that exists only on the device. Older versions of the app kept these files in the temporary
/// cache, which the system may delete, so a file found there is moved.
std::string KeptFile(const std::string& name);

// Preference keys.
inline constexpr char ServerKey[] = "mServerType"; // the URL that the data was downloaded from
inline constexpr char LatestLoginIDKey[] = "LatestLoginID";
inline constexpr char MonsterBookUpdateKey[] = "MonsterBookUpdateKey_"; // plus a character's id; -1: reload the book

/// Only for ProtectedStorage, never for plain preferences.
inline constexpr char LatestLoginPWDKey[] = "LatestLoginPWD";

// The name of a save file consists of one of these, an id and ".bin".
inline constexpr char MonsterBookDataSavePath[] = "/SaveData/MonsterBookData_";
inline constexpr char PetBookDataSavePath[] = "/SaveData/PetBookData_";
inline constexpr char SocialMotionDataSavePath[] = "/SaveData/SocialMotionData_";
inline constexpr char LastSocialMotionDataSavePath[] = "/SaveData/LastSocialMotionData_";
inline constexpr char ChatDataSavePath[] = "/SaveData/ChatData";
inline constexpr char ChatBlackListDataSavePath[] = "/SaveData/ChatBlackListData";

// The patch list uses "@" instead of "/" in names.
inline constexpr char ChText[] = "@";
inline constexpr char ChText2[] = "/";

} // namespace cResource
