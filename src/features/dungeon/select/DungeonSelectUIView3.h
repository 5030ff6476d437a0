#pragma once
#include "engine/Component.h"

class CommonSlot;
class CustomTextMesh;
class GiftSlots;
class Kit2dSprite;
class PriceButton;
struct DungeonData;

/// The selected party dungeon: what it asks for and gives, the tickets left, and the ways in.
class DungeonSelectUIView3 : public Component {
public:
    void Show(const DungeonData& data, bool isBonus); // whether today's bonus is still to be had
    /// The tickets and the ways in, which depend on them; null for no dungeon.
    void Repaint(const DungeonData* data);
    void OnDestroy() override;
    void NameFields(Fields& f) override;

    Ref<CustomTextMesh> selectLevelName; // the grade

private:
    void ShowEventItem(const DungeonData& data);
    Ref<SceneObject> detail, bonus, eventItemPlace;
    Ref<Kit2dSprite> dungeonImage, elementalSprite;
    Ref<CustomTextMesh> selectTitleName, suggestAttack, bonusNum, leftTicketText;
    Ref<GiftSlots> gifts;
    std::vector<Ref<CommonSlot>> eventItem; // one, once it is needed
    Ref<SceneObject> longSelectRewardListBtn, selectRoomCreateButton, selectFastEndterButton, canntEndterButton, reset;
    Ref<PriceButton> resetButton;
};
