#pragma once
#include "engine/Component.h"

class CommonSlot;
class CustomTextMesh;
class GiftSlots;
class Kit2dSprite;
class PriceButton;
struct DungeonData;

/// The selected party dungeon: requirements, rewards, tickets left, and the buttons to enter it.
class DungeonSelectUIView3 : public Component {
public:
    void Show(const DungeonData& data, bool isBonus); // isBonus: whether today's bonus is still available
    /// Updates the tickets and the buttons that depend on them; null if no dungeon is selected.
    void Repaint(const DungeonData* data);
    void OnDestroy() override;
    void NameFields(Fields& f) override;

    Ref<CustomTextMesh> selectLevelName; // name of the grade

private:
    void ShowEventItem(const DungeonData& data);
    Ref<SceneObject> detail, bonus, eventItemPlace;
    Ref<Kit2dSprite> dungeonImage, elementalSprite;
    Ref<CustomTextMesh> selectTitleName, suggestAttack, bonusNum, leftTicketText;
    Ref<GiftSlots> gifts;
    std::vector<Ref<CommonSlot>> eventItem; // empty or one slot, created when needed
    Ref<SceneObject> longSelectRewardListBtn, selectRoomCreateButton, selectFastEndterButton, canntEndterButton, reset;
    Ref<PriceButton> resetButton;
};
