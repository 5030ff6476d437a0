#pragma once
#include "user/slots/ISlotShowableData.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class SceneObject;
class UserItemData;
struct PuzzleData;

/// A slot for a group of socket pieces.
class PuzzleSlotData : public ISlotShowableData {
public:
    explicit PuzzleSlotData(const ::PuzzleData& group) : group(group) {}
    Icon<int> GetIconStyle() const override;
    const ::PuzzleData& group;
};

/// The bonuses of an item's three sockets, next to the sockets' group.
class Item_Detail_PuzzleInfo : public Component {
public:
    void Init();
    void ShowPuzzle(std::shared_ptr<UserItemData> item);
    Vector3 SlotPos() const; // world position of the group's slot
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> slotRoot;
    float slotWidth = 62;
    std::vector<Ref<Kit2dSprite>> labelIcons;
    std::vector<Ref<CustomTextMesh>> optionTexts;
    Ref<CommonSlot> slot;
};
