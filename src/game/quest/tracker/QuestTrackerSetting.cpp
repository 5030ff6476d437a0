#include "game/quest/tracker/QuestTrackerSetting.h"

#include "engine/Fields.h"
#include "ground/data/tables/quests/eQuestType.h"

const char* QuestTrackerSetting::SpriteOf(QuestHLType type) {
    constexpr const char* sprites[] = {"scene_icon_171", "scene_icon_96", "Finger"};
    return sprites[static_cast<int>(type)];
}

void QuestTrackerSetting::AutoExecute::NameFields(Fields& f) {
    f("autoExcuteQuestTypes", autoExcuteQuestTypes);
    f("isAutoExcuteMultiDungeonQuest", isAutoExcuteMultiDungeonQuest);
}

void QuestTrackerSetting::NameFields(Fields& f) {
    f("hlTime", HLTime);
    f("hlInterval", HLTimeInterval);
    f("hlIntervalMultiplier", HLIntervalMultiplier);
    f("questAutoExcute", QuestAutoExcute);
    f("normalArrowXPos", normalArrow.x);
    f("normalArrowYPos", normalArrow.y);
    f("normalArrowMoveRange", normalArrow.moveRange);
    f("normalArrowSpeed", normalArrow.speed);
    f("scenarioArrowXPos", scenarioArrow.x);
    f("scenarioArrowYPos", scenarioArrow.y);
    f("scenarioArrowMoveRange", scenarioArrow.moveRange);
    f("scenarioArrowSpeed", scenarioArrow.speed);
}
