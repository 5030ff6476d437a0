#pragma once
#include "engine/Vector.h"
#include "ground/core/config/IOrvaneUISetting.h"

#include <vector>

class Fields;
enum class eQuestType : int;

/// The arrows beside a slot of the tracker.
enum class QuestHLType : int {
    Normal = 0,        // to be touched, or on the way to hand it in
    UnFulfill = 1,     // auto play is at work on it
    ScenarioGuide = 2, // the finger of the story's first quests
};

struct QuestTrackerSetting : UISetting<UISettingType::BFQuestUI> {
    // A slot's highlight shows for a time, then pauses for longer each time.
    float HLTime = 10, HLTimeInterval = 10, HLIntervalMultiplier = 2;

    struct AutoExecute {
        std::vector<eQuestType> autoExcuteQuestTypes; // whose slots press themselves, if the player's option allows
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
