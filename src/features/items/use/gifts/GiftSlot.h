#pragma once
#include "engine/SceneObject.h"
#include "ground/data/tables/items/GiftData.h"

class ItemSlot;
class PetSlot;
class TokenSlot;

/// Shows a reward with the kind of slot that fits it; shows nothing if there is none.
class GiftSlot : public Component {
public:
    void Init(const GiftData& data, bool showGiftCountIfNeed = false, bool showToolTip = false);
    /// Also rotates the item or pet, in degrees around each axis.
    void Init(const GiftData& data, Vector3 rot, bool showGiftCountIfNeed, bool showToolTip);
    void SetGift();
    void DeactiveAll();

    // These return an empty text or 0 if nothing is shown.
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

    Ref<SceneObject> itemSlotPrefab, petSlotPrefab, tokenSlotPrefab; // the templates from which the slots were created
    Ref<ItemSlot> itemSlotObj;
    Ref<PetSlot> petSlotObj;
    Ref<TokenSlot> tokenSlotObj;
    GiftData giftData;
    bool showGiftCountIfNeed = false, showToolTip = false;
};
