#include "features/events/titles/TitleChecks.h"

#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/TitleData.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

bool CheckCurrUseCallName(const TitleData& title) {
    const auto character = FindOwnData();
    return character && IsWornBy(*character, title);
}

bool IsWornBy(const UserCharacterData& character, const TitleData& title) {
    return character.CallNameID() != 0 && character.CallNameID() == title.title_id;
}

void CheckAvailable(const TitleData& title, const std::function<void(bool)>& callback) {
    if (const auto character = FindOwnData()) CheckAvailable(title, *character, callback);
    else callback(false);
}

void CheckAvailable(const TitleData& title, UserCharacterData& character, const std::function<void(bool)>& callback) {
    const auto account = AccountDataManager::Instance();
    using enum TitleData::Condition;
    switch (TitleData::Condition{title.title_type}) {
    case Level: return callback(character.Level() >= title.title_limit_value);
    case MainQuest: {
        const auto quest = character.CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, true);
        return callback(!quest || quest->Data->quest_title_count > title.title_limit_value); // null: story completed
    }
    case FieldBossKills: return callback(account->FieldBossKillCount >= title.title_limit_value);
    case Granted:
        return character.GetAchievedTitleInfo(
            [id = title.title_id, callback](const UserCharacterData::TitleBits& titleInfo) {
                UserCharacterData::CheckAlreadyAchievedTitle(titleInfo, id, callback);
            });
    case DaysMarried: {
        const CurrentUserMarryInfo& marriage = character.CurrentUserMarryInfo;
        return callback(marriage.IsMarried &&
                        (ServerTime() - marriage.WeddingDate).TotalDays() + 1 > title.title_limit_value);
    }
    case NameChanges: return callback(account->TotalNameChangeCount >= title.title_limit_value);
    }
}
