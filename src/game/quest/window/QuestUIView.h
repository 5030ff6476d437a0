#pragma once
#include "engine/Component.h"
#include "user/character/quests/DCharQuest.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class Kit2dUIScrollableArea;
class SingleQuestData;

/// A line of the quest's conditions.
class QuestConditionShower : public Component {
public:
    void Show(QuestConditionState state, const std::string& line);
    void Hide() { Object().SetActive(false); }
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> index, text;
    Ref<SceneObject> clearMark;
};

/// The quest window's description of one quest, with the buttons for what can be done about it.
class QuestUIView : public Component {
public:
    Ref<CommonButton> autoButton, giveUpButton, talkButton, clearButton;

    /// `isLocked`: it can't be taken now, too low the level or enough done for today.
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
