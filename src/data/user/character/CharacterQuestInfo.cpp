#include "data/user/character/CharacterQuestInfo.h"

#include "engine/Format.h"

std::shared_ptr<DCharQuest> CharacterQuestInfo::GetDCharQuest(eQuestPositionType posType, bool errorMsg) {
    for (const auto& quest : characterQuestList)
        if (quest->PosType == posType) return quest;
    if (errorMsg) OnErrorOccurred(Format("Cannot find Quest on Character Quest List. {0}", posType));
    return nullptr;
}
