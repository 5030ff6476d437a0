#pragma once
#include "engine/SceneObject.h"
#include "ground/data/tables/items/GiftData.h"

class ItemSlot;
class PetSlot;
class TokenSlot;

/// Shows a reward through the slot that fits its kind; one that has none shows nothing.
class GiftSlot : public Component {
public:
    void Init(const GiftData& data, bool showGiftCountIfNeed = false, bool showToolTip = false);
    /// The same, with the item or pet turned by so many degrees around each axis.
    void Init(const GiftData& data, Vector3 rot, bool showGiftCountIfNeed, bool showToolTip);
    void SetGift();
    void DeactiveAll();

    // Empty and 0 for what isn't shown.
    std::string GetName() const;
    int GetGrade() const;
    static std::string GetTokenName(uint8_t type);

    void SetGradeSprite(bool bValue);
    void SetBackGroundSprite(bool bValue);

    Ref<ItemSlot> ItemSlotObj() const { return itemSlotObj; }
    Ref<PetSlot> PetSlotObj() const { return petSlotObj; }
    Ref<TokenSlot> TokenSlotObj() const { return tokenSlotObj; }

private:
    void OnPetSlotClicked();
    void OnItemSlotClicked();
    void OnTokenSlotClicked();

    Ref<SceneObject> itemSlotPrefab, petSlotPrefab, tokenSlotPrefab; // of which the slots were made
    Ref<ItemSlot> itemSlotObj;
    Ref<PetSlot> petSlotObj;
    Ref<TokenSlot> tokenSlotObj;
    GiftData giftData;
    bool showGiftCountIfNeed = false, showToolTip = false;
};
