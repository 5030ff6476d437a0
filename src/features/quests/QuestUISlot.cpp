#include "features/quests/QuestUISlot.h"

#include "game/Window.h"
#include "ground/data/tables/quests/IQuestData.h"

#include <algorithm>

COMPONENT(QuestUIChildSlot);
COMPONENT(QuestUISlot);

// A quest of a group.

void QuestUIChildSlot::NameFields(Fields& f) {
    f("slotButton", slotButton);
    f("mask", mask);
    f("label", label);
    f("completeIcon", completeIcon);
    f("uncompleteIcon", uncompleteIcon);
    f("unAcceptableIcon", unAcceptableIcon);
}

void QuestUIChildSlot::InitSlot(const SingleQuestData* shown, ProgressOption option,
                                std::function<void(Ref<QuestUIChildSlot>)> onClick) {
    questData = shown;
    onClicked = std::move(onClick);
    label->SetText(shown->name());
    completeIcon->SetActive(option == ProgressOption::Complete);
    uncompleteIcon->SetActive(option == ProgressOption::Uncomplete);
    unAcceptableIcon->SetActive(option == ProgressOption::Unacceptable);
    Deselect();
}

void QuestUIChildSlot::Select() { mask->SetActive(true); }
void QuestUIChildSlot::Deselect() { mask->SetActive(false); }

void QuestUIChildSlot::OnInitInPoolMng() {
    slotButton->Init(this, [this] {
        if (const auto action = onClicked) action(this);
    });
}

void QuestUIChildSlot::OnDestroyInPoolMng() {
    questData = nullptr;
    onClicked = {};
}

std::vector<Ref<Kit2dUIItem>> QuestUIChildSlot::GetPoolButtonList() { return slotButton->GetPoolButtonList(); }

// A row.

void QuestUISlot::NameFields(Fields& f) {
    f("slotButton", slotButton);
    f("mask", mask);
    f("label", label);
    f("childSlotRoot", childSlotRoot);
    f("completeIcon", completeIcon);
    f("uncompleteIcon", uncompleteIcon);
    f("unAcceptableIcon", unAcceptableIcon);
    f("limitCountIcon", limitCountIcon);
}

void QuestUISlot::OnWake() {
    slotButton->Init(this, [this] {
        if (const auto action = onClicked) action(this);
    });
}

void QuestUISlot::InitSlot(const QuestSlotData& shown, Ref<QuestUIChildSlot> childTemplate, OnRow onClick,
                           OnQuest onSelect) {
    CloseGroup();
    data = shown;
    childQuestTemplate = childTemplate;
    onClicked = std::move(onClick);
    onSelected = std::move(onSelect);
    label->SetText(data.questData->name());
    for (const auto& mark : {mask, completeIcon, uncompleteIcon, unAcceptableIcon}) mark->SetActive(false);
    limitCountIcon->SetText("");
    if (!data.progressData) return AssertProgressIcon();
    const QuestData& quest = *data.progressData->Data;
    const bool isStoryDone = quest.eQuestType() == eQuestType::MAIN && quest.next_quest_id == 0;
    (isStoryDone ? completeIcon : uncompleteIcon)->SetActive(true);
}

void QuestUISlot::AssertProgressIcon() {
    const IQuestData& quest = *data.questData;
    completeIcon->SetActive(data.progressAssertOption == ProgressAssertOption::Complete);
    unAcceptableIcon->SetActive(data.progressAssertOption == ProgressAssertOption::Unacceptable);
    if (data.progressAssertOption != ProgressAssertOption::None) return;
    if (quest.questType == eQuestType::DAILY || quest.questType == eQuestType::EVENT)
        limitCountIcon->SetText(
            Format("({0}/{1})", OwnData().CharQuestInfo.GetQuestConsumeCount(quest.consumingID), quest.maxCount));
}

void QuestUISlot::SetFocusFlag(bool value) {
    mask->SetActive(value);
    if (data.questData->isGroup) return value ? OpenGroup() : CloseGroup();
    if (value && onSelected) onSelected(static_cast<const SingleQuestData&>(*data.questData), data.progressData);
}

void QuestUISlot::OpenGroup() {
    CloseGroup();
    auto children = QuestLists::ChildrenOf(data);
    const eQuestType type = data.questData->questType;
    if (type == eQuestType::MAIN || type == eQuestType::TUTORIAL) std::ranges::reverse(children); // newest first
    Ref<QuestUIChildSlot> current, first;
    for (const QuestLists::Child& each : children) {
        const auto slot = SlotPoolManager::Instance()->GetInstance(childQuestTemplate);
        nowShowingChildQuestList.push_back(slot);
        slot->Object().SetParent(childSlotRoot, false);
        slot->Object().SetLayerOfTree(Object().layer);
        slot->InitSlot(each.quest, each.option, Bound(this, [this](Ref<QuestUIChildSlot> touched) {
                           if (touched != curSelectedChildQuest) SelectChildQuest(touched);
                       }));
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
        if (!first) first = slot;
        if (each.option == ProgressOption::Uncomplete) current = slot;
    }
    childSlotRoot->SetActive(!children.empty());
    if (first) SelectChildQuest(current ? current : first);
}

void QuestUISlot::CloseGroup() {
    curSelectedChildQuest = {};
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(nowShowingChildQuestList);
    if (childSlotRoot) childSlotRoot->SetActive(false);
}

void QuestUISlot::SelectChildQuest(Ref<QuestUIChildSlot> child) {
    if (curSelectedChildQuest) curSelectedChildQuest->Deselect();
    curSelectedChildQuest = child;
    child->Select();
    const SingleQuestData& quest = *child->QuestData();
    const bool isHeld = data.progressData && data.progressData->Data->quest_id == quest.questData->quest_id;
    if (onSelected) onSelected(quest, isHeld ? data.progressData : nullptr);
}
