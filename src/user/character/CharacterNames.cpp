#include "user/character/CharacterNames.h"

#include "engine/Text.h"
#include "ground/data/tables/npcs/RandomCharNameDataManager.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/RefusalTexts.h"
#include "user/character/Lessons.h"
#include "user/records/AccountState.h"

static constexpr int LearnFirstText = 166029, NoNameText = 260155, TooShortText = 262007;

int CharacterNames::Refusal(const std::string& name) {
    const int refusal = RefusalOfAnother();
    return refusal ? refusal : Fault(name);
}

int CharacterNames::RefusalOfAnother() {
    const bool hasOne = !OwnAccount().ownCharterList.empty();
    return Lessons::isPlayingMainTutorial() && hasOne ? LearnFirstText : 0;
}

int CharacterNames::Fault(const std::string& name) {
    if (name.empty()) return NoNameText;
    if (name.find_first_of(" \n\t") != name.npos) return RefusalTexts::NameWithSpaces;
    if (Text::Length(name) < 2) return TooShortText;
    return CommonUtil::IsUsableName(name) ? 0 : RefusalTexts::BadWord;
}

std::string CharacterNames::Random() {
    const RandomCharNameData* row = RandomCharNameDataManager::Instance()->GetRandCharName();
    return row ? row->name : "";
}
