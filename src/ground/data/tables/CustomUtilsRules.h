#pragma once
#include <memory>
#include <string>
#include <vector>

class SpriteCollection;
enum class JobBaseType : int;
struct ItemGameData;
struct PetGameData;

enum class eGuildType : int { Neutral, Chaos, Harmony };

namespace CustomUtils {

std::vector<JobBaseType> GetJobAdvanceList(JobBaseType currentJob);
// The colour tag for an item's name in the announcement of a drop.
std::string GetNotiItemNameColor(const ItemGameData& item);
std::string GetNotiPetNameColor(const PetGameData& pet);
std::string GetGuildTypeSpriteName(eGuildType guildType);
std::shared_ptr<SpriteCollection> GetMinimapCollectionData(int stage); // null if the stage has none

} // namespace CustomUtils
