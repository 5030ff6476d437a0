#pragma once
#include "engine/Component.h"
#include "features/quests/QuestLists.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <functional>

class CommonButton;
class CustomTextMesh;

/// A quest in an open group.
class QuestUIChildSlot : public Component, public ISlot {
public:
    void InitSlot(const SingleQuestData* questData, ProgressOption option,
                  std::function<void(Ref<QuestUIChildSlot>)> onClicked);
    const SingleQuestData* QuestData() const { return questData; }
    void Select();
    void Deselect();

    void OnInitInPoolMng() override;
    void OnDestroyInPoolMng() override;
    std::vector<Ref<class Kit2dUIItem>> GetPoolButtonList() override;
    void NameFields(Fields& f) override;

private:
    Ref<CommonButton> slotButton;
    Ref<SceneObject> mask, completeIcon, uncompleteIcon, unAcceptableIcon;
    Ref<CustomTextMesh> label;
    const SingleQuestData* questData = nullptr;
    std::function<void(Ref<QuestUIChildSlot>)> onClicked;
};

/// A row of the quest window. A group opens when it gets the focus; in a story chapter, the newest quest is on top.
class QuestUISlot : public Component {
public:
    using OnRow = std::function<void(Ref<QuestUISlot>)>;
    /// Called with the quest to describe, and its progress; the progress is null if the quest isn't in progress.
    using OnQuest = std::function<void(const SingleQuestData&, const std::shared_ptr<DCharQuest>&)>;

    void InitSlot(const QuestSlotData& data, Ref<QuestUIChildSlot> childQuestTemplate, OnRow onClicked,
                  OnQuest onSelected);
    void SetFocusFlag(bool value);
    const QuestSlotData& Data() const { return data; }

    void OnWake() override;
    void OnDestroy() override { CloseGroup(); }
    void NameFields(Fields& f) override;

private:
    void AssertProgressIcon();
    void OpenGroup();
    void CloseGroup();
    void SelectChildQuest(Ref<QuestUIChildSlot> child);

    Ref<CommonButton> slotButton;
    Ref<SceneObject> mask, childSlotRoot, completeIcon, uncompleteIcon, unAcceptableIcon;
    Ref<CustomTextMesh> label, limitCountIcon;
    QuestSlotData data;
    OnRow onClicked;
    OnQuest onSelected;
    Ref<QuestUIChildSlot> childQuestTemplate, curSelectedChildQuest;
    std::vector<Ref<QuestUIChildSlot>> nowShowingChildQuestList;
};
