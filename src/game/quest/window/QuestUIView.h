#pragma once
#include "engine/Component.h"
#include "user/character/quests/DCharQuest.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class Kit2dUIScrollableArea;
class SingleQuestData;

/// A line in the list of the quest's conditions.
class QuestConditionShower : public Component {
public:
    void Show(QuestConditionState state, const std::string& line);
    void Hide() { Object().SetActive(false); }
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> index, text;
    Ref<SceneObject> clearMark;
};

/// The details of a quest in the quest window, with buttons for what the player can do.
class QuestUIView : public Component {
public:
    Ref<CommonButton> autoButton, giveUpButton, talkButton, clearButton;

    /// `isLocked`: the quest can't be accepted now, because of the hero's level or the daily limit.
    void Show(const SingleQuestData& quest, const std::shared_ptr<DCharQuest>& progress, bool isLocked);
    void NameFields(Fields& f) override;

private:
    void ShowLimits(const QuestData& quest);
    void ShowConditions(const std::vector<ConditionInfo>& conditions);
    void ShowRewards(const QuestData& quest);

    Ref<CustomTextMesh> nameTMesh, levelLimitTMesh, countLimitTMesh, describeTMesh;
    Ref<Kit2dUIScrollableArea> descriveTextScroll;
    std::vector<Ref<QuestConditionShower>> conditionShowers;
    Ref<GiftSlots> rewards;
};
