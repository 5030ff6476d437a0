#pragma once
#include "engine/Component.h"
#include "user/account/INightmareQuestService.h"

class CustomTextMesh;
class GiftSlots;
class QuestConditionShower;
class RemainTimeText;

/// Shows a nightmare quest: its conditions, rewards and remaining time. A window can leave out parts that don't fit.
class NightmareQuestView : public Component {
public:
    void Show(const NPCNMQuestData& quest, DateTime nextPeriodTime);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> questNameText, questDescription, levelLimitText, remainCountText;
    std::vector<Ref<QuestConditionShower>> questCondition;
    Ref<GiftSlots> questReward;
    Ref<RemainTimeText> remainTimeText;
};
