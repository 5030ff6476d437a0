#pragma once
#include "user/slots/ISlotShowableData.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class SceneObject;
class UserItemData;
struct PuzzleData;

/// A group of socket pieces in a slot.
class PuzzleSlotData : public ISlotShowableData {
public:
    explicit PuzzleSlotData(const ::PuzzleData& group) : group(group) {}
    Icon<int> GetIconStyle() const override;
    const ::PuzzleData& group;
};

/// What an item's three sockets grant, beside the group that they belong to.
class Item_Detail_PuzzleInfo : public Component {
public:
    void Init();
    void ShowPuzzle(std::shared_ptr<UserItemData> item);
    Vector3 SlotPos() const; // of the group, in the world
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> slotRoot;
    float slotWidth = 62;
    std::vector<Ref<Kit2dSprite>> labelIcons;
    std::vector<Ref<CustomTextMesh>> optionTexts;
    Ref<CommonSlot> slot;
};
