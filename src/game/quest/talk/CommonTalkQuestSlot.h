#pragma once
#include "engine/SceneObject.h"
#include "game/quest/talk/TalkQuestList.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <functional>

class CustomTextMesh;
class Kit2dSlicedSprite;

/// A row in the quest list of a talk: a quest, or the header of a chain.
class CommonTalkQuestSlot : public Component, public ISlot {
public:
    /// Masked rows can't be tapped.
    void Init(const TalkQuestList::Row& row, std::function<void(Ref<CommonTalkQuestSlot>)> onClick);
    void SetSelect(bool isSelect);
    const QuestData* questData() const;

    std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() override { return {uiItem}; }
    void NameFields(Fields& f) override;

private:
    void LayOut(bool isRelay, bool isMask);
    void ShowName(int nameId);
    void ShowState();

    Ref<Kit2dUIItem> uiItem;
    Ref<Kit2dSlicedSprite> background, stateBox, selectRound, mask;
    Ref<SceneObject> tMeshGO, curveArrow, completeMark;
    Ref<CustomTextMesh> typeTMesh, nameTMesh, stateTMesh;
    TalkQuestList::Quest charQuest;
};
