#include "data/user/UserCharacterData.h"

#include "data/tables/quests/TitleDataManager.h"

void UserCharacterData::GetAchievedTitleInfo(const std::function<void(const TitleBits&)>& callback) {
    if (!achievedTitleInfo) PENDING("asking the server for the achieved titles");
    callback(achievedTitleInfo);
}

void UserCharacterData::CheckAlreadyAchievedTitle(const TitleBits& titleInfo, int titleId,
                                                  const std::function<void(bool)>& callback) {
    const TitleData* title = OrvaneDataManager::titleDataManager->GetTitleDataByID(titleId);
    if (!titleInfo || !title) return callback(false);
    const size_t byte = title->title_mem_index / 8;
    callback(byte < titleInfo->size() && ((*titleInfo)[byte] >> title->title_mem_index % 8 & 1));
}
