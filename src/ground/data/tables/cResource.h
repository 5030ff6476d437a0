#pragma once
#include <string>

/// Folders, preference keys and save-file names that several subsystems share.
namespace cResource {

/// The app's temporary-cache folder: base of the data bases and of those save files that the server can replace.
std::string TemporaryCachePath();
/// The path of a save file that is the only copy. Older apps had these in the temporary cache too, which the system may
/// clear: one that is found there moves over.
std::string KeptFile(const std::string& name);

// Keys of preferences.
inline constexpr char ServerKey[] = "mServerType"; // the address that the data came from
inline constexpr char LatestLoginIDKey[] = "LatestLoginID";
inline constexpr char MonsterBookUpdateKey[] = "MonsterBookUpdateKey_"; // and a character's id; -1: reload the book

/// For ProtectedStorage only, never for plain preferences.
inline constexpr char LatestLoginPWDKey[] = "LatestLoginPWD";

// A save file's name is one of these, an id and ".bin".
inline constexpr char MonsterBookDataSavePath[] = "/SaveData/MonsterBookData_";
inline constexpr char PetBookDataSavePath[] = "/SaveData/PetBookData_";
inline constexpr char SocialMotionDataSavePath[] = "/SaveData/SocialMotionData_";
inline constexpr char LastSocialMotionDataSavePath[] = "/SaveData/LastSocialMotionData_";
inline constexpr char ChatDataSavePath[] = "/SaveData/ChatData";
inline constexpr char ChatBlackListDataSavePath[] = "/SaveData/ChatBlackListData";

// In the patch list the first stands for the second.
inline constexpr char ChText[] = "@";
inline constexpr char ChText2[] = "/";

} // namespace cResource
