#pragma once
#include "engine/Vector.h"
#include "ground/core/config/IOrvaneUISetting.h"

#include <vector>

class Fields;
enum class eQuestType : int;

/// The kinds of arrows next to a slot in the tracker.
enum class QuestHLType : int {
    Normal = 0,        // the player should tap the slot, or auto play is on the way to complete the quest
    UnFulfill = 1,     // auto play is working on the quest
    ScenarioGuide = 2, // a pointing finger, for the first main quests
};

struct QuestTrackerSetting : UISetting<UISettingType::BFQuestUI> {
    // A slot's highlight is shown for a while, then pauses. The pauses get longer.
    float HLTime = 10, HLTimeInterval = 10, HLIntervalMultiplier = 2;

    struct AutoExecute {
        // for these types, auto play starts automatically if the player's setting is on
        std::vector<eQuestType> autoExcuteQuestTypes;
        bool isAutoExcuteMultiDungeonQuest = false;
        void NameFields(Fields& f);
    } QuestAutoExcute;

    struct Arrow {
        float x, y, moveRange, speed;
    };
    Arrow normalArrow{25.51f, -3, 1, 1}, scenarioArrow{35.51f, -4.5f, 8, 0.6f};
    const Arrow& ArrowOf(QuestHLType type) const {
        return type == QuestHLType::ScenarioGuide ? scenarioArrow : normalArrow;
    }
    static const char* SpriteOf(QuestHLType type);

    void NameFields(Fields& f);
};
