#include "ground/data/tables/quests/TitleData.h"

#include "game/user/account/AccountDataManager.h"
#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "ground/data/tables/quests/QuestData.h"

DEFINE_ENUM(TitleData::Grade, TITLE_GRADES)

bool TitleData::CheckCurrUseCallName() const {
    const auto character = FindOwnData();
    return character && IsWornBy(*character);
}

bool TitleData::IsWornBy(const UserCharacterData& character) const {
    return character.CallNameID() != 0 && character.CallNameID() == title_id;
}

void TitleData::CheckAvailable(const std::function<void(bool)>& callback) const {
    if (const auto character = FindOwnData()) CheckAvailable(*character, callback);
    else callback(false);
}

void TitleData::CheckAvailable(UserCharacterData& character, const std::function<void(bool)>& callback) const {
    const auto account = AccountDataManager::Instance();
    switch (Condition{title_type}) {
    case Condition::Level: return callback(character.Level() >= title_limit_value);
    case Condition::MainQuest: {
        const auto quest = character.CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, true);
        return callback(!quest || quest->Data->quest_title_count > title_limit_value); // none: the story is over
    }
    case Condition::FieldBossKills: return callback(account->FieldBossKillCount >= title_limit_value);
    case Condition::Granted:
        return character.GetAchievedTitleInfo([id = title_id, callback](const UserCharacterData::TitleBits& titleInfo) {
            UserCharacterData::CheckAlreadyAchievedTitle(titleInfo, id, callback);
        });
    case Condition::DaysMarried: {
        const CurrentUserMarryInfo& marriage = character.CurrentUserMarryInfo;
        return callback(marriage.IsMarried &&
                        (DateTime::Now() - marriage.WeddingDate).TotalDays() + 1 > title_limit_value);
    }
    case Condition::NameChanges: return callback(account->TotalNameChangeCount >= title_limit_value);
    }
}
