#include "ground/data/tables/CustomUtilsRules.h"

#include "engine/Format.h"
#include "engine/sprites/SpriteCollection.h"
#include "ground/core/edition/Project.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/JobType.h"

static constexpr const char* byGrade[] = {"[FFFFFFFF]", "[EC5FEC5F]", "[7F5F7F5F]", "[3AEF3AEF]",
                                          "[A5DFA5DF]", "[E33FE33F]", "[FC3FFC3F]"};
static constexpr const char* byGradeType[] = {"[FB6FFB6F]", "[7F5F7F5F]", "[3AEF3AEF]",
                                              "[B6DFB6DF]", "[F33FF33F]", "[EC3FEC3F]"};

static std::string ColorOf(std::span<const char* const> colors, int value) {
    return value >= 0 && value < std::ssize(colors) ? colors[value] : "[FFFFFFFF]";
}

std::vector<JobBaseType> CustomUtils::GetJobAdvanceList(JobBaseType currentJob) {
    const JobType* job = JobType::GetJobType(currentJob);
    return job ? job->GetAdvanceJobs() : std::vector<JobBaseType>();
}

std::string CustomUtils::GetNotiItemNameColor(const ItemGameData& item) {
    if (Project::currentType() != ProjectType::Halden_Japan) return ColorOf(byGrade, item.m_nItemGrade);
    return ColorOf(byGradeType, static_cast<int>(item.m_eItemGradeType));
}

std::string CustomUtils::GetNotiPetNameColor(const PetGameData& pet) { return ColorOf(byGrade, pet.m_nGrade); }

std::string CustomUtils::GetGuildTypeSpriteName(eGuildType guildType) {
    switch (guildType) {
    case eGuildType::Neutral: return "guild_icon_12";
    case eGuildType::Chaos: return "guild_icon_14";
    case eGuildType::Harmony: return "guild_icon_13";
    default: return "";
    }
}

std::shared_ptr<SpriteCollection> CustomUtils::GetMinimapCollectionData(int stage) {
    return BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(
        AssetBundleGroupName::PublicMinimapStage, Format(Constants::mapCollectionDataPath, stage));
}
