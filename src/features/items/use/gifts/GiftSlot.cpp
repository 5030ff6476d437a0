#include "features/items/use/gifts/GiftSlot.h"

#include "engine/Template.h"
#include "features/items/bag/slots/ItemSlot.h"
#include "features/items/use/gifts/TokenSlot.h"
#include "ground/data/tables/constants/Templates.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/slots/PetSlot.h"

COMPONENT(GiftSlot);

using enum E_GIFT_TYPE;

namespace {

/// Tokens (currencies, tickets and the like) with the texts for their names.
constexpr std::pair<E_GIFT_TYPE, int> Tokens[] = {
    {GOLD, 260001},      {DIA, 260002},        {REAL_CASH, 260002},          {BLUE_DIA, 263232},
    {BUDDY_POINT, 260003}, {HP_POTION, 260033}, {MILEAGE, 260004},           {EXP, 260007},
    {ITEM_TICKET, 260084}, {PET_TICKET, 260083}, {SKILL_ENCHANTPOINT, 262411},
};
int TokenText(E_GIFT_TYPE kind) {
    const auto* found = std::ranges::find(Tokens, kind, &std::pair<E_GIFT_TYPE, int>::first);
    return found == std::end(Tokens) ? 0 : found->second;
}

/// Returns the slot, and creates it again if its template has changed.
template <class Slot>
Slot& Made(Ref<Slot>& slot, Ref<SceneObject>& madeOf, const Ref<SceneObject>& shared, SceneObject& parent) {
    if (!slot || madeOf != shared) {
        if (slot) Destroy(&slot->Object());
        madeOf = shared;
        slot = Instantiate(shared, Ref(&parent))->template Get<Slot>();
        slot->Object().SetLocalPosition({});
        slot->Object().SetLocalScale({1, 1, 1});
    }
    slot->Object().SetActive(true);
    return *slot;
}

} // namespace

void GiftSlot::Init(const GiftData& data, bool showCount, bool showTip) {
    giftData = data;
    showGiftCountIfNeed = showCount;
    showToolTip = showTip;
    SetGift();
}

void GiftSlot::Init(const GiftData& data, Vector3 rot, bool showCount, bool showTip) {
    Init(data, showCount, showTip);
    const auto turned = itemSlotObj ? Ref(&itemSlotObj->Object()) : petSlotObj ? Ref(&petSlotObj->Object()) : nullptr;
    if (turned) turned->SetLocalRotation(Quaternion::Euler(rot.x, rot.y, rot.z));
}

void GiftSlot::DeactiveAll() {
    if (itemSlotObj) itemSlotObj->Object().SetActive(false);
    if (petSlotObj) petSlotObj->Object().SetActive(false);
    if (tokenSlotObj) tokenSlotObj->Object().SetActive(false);
}

void GiftSlot::SetGift() {
    DeactiveAll();
    const auto ifWanted = [this](auto action) { return showToolTip ? action : decltype(action){}; };
    if (giftData.Kind() == PET) {
        Made(petSlotObj, petSlotPrefab, Constants::PetSlotTemplate(), Object())
            .Init(PetDataManager::Instance()->GetPetDataByID(giftData.gift),
                  ifWanted(std::function<void(const PetGameData*)>([this](auto) { OnPetSlotClicked(); })));
    } else if (giftData.Kind() == ITEM) {
        Made(itemSlotObj, itemSlotPrefab, Constants::ItemSlotTemplate(), Object())
            .Init(ItemDataManager::Instance()->GetItemData(giftData.gift),
                  ifWanted(ItemSlot::SelectItemSlotDelegate([this](auto) { OnItemSlotClicked(); })));
    } else if (TokenText(giftData.Kind())) {
        Made(tokenSlotObj, tokenSlotPrefab, Constants::TokenSlotTemplate(), Object())
            .Init(giftData, showGiftCountIfNeed, ifWanted(std::function<void()>([this] { OnTokenSlotClicked(); })));
    }
}

void GiftSlot::OnPetSlotClicked() {
    DescribedUI::Instance()->ShowDescribed(GiftType::PET, giftData.gift, 1, Object().Position(), false);
}
void GiftSlot::OnItemSlotClicked() {
    DescribedUI::Instance()->ShowDescribed(GiftType::ITEM, giftData.gift, 1, Object().Position(), false);
}
void GiftSlot::OnTokenSlotClicked() {
    SimpleDescribedUI::Instance()->Show(GetName(), Object().Position(), SimpleDescribedUI::ShowingAnchor::MiddleRight,
                                        true);
}

std::string GiftSlot::GetName() const {
    if (giftData.Kind() == PET) return petSlotObj && petSlotObj->Data() ? petSlotObj->Data()->m_strName : "";
    if (giftData.Kind() == ITEM)
        return itemSlotObj && itemSlotObj->ItemData() ? itemSlotObj->ItemData()->m_strName : "";
    return tokenSlotObj ? GetTokenName(giftData.gift_type) : "";
}

std::string GiftSlot::GetTokenName(uint8_t type) {
    const int text = TokenText(static_cast<E_GIFT_TYPE>(type));
    return text ? cText::GetText(text) : "";
}

int GiftSlot::GetGrade() const {
    if (giftData.Kind() == PET) return petSlotObj && petSlotObj->Data() ? petSlotObj->Data()->m_nGrade : 0;
    if (giftData.Kind() == ITEM)
        return itemSlotObj && itemSlotObj->ItemData() ? itemSlotObj->ItemData()->m_nItemGrade : 0;
    return tokenSlotObj && TokenText(giftData.Kind()) ? 1 : 0;
}

void GiftSlot::SetGradeSprite(bool bValue) {
    if (giftData.Kind() == PET && petSlotObj) petSlotObj->SetGradeSprite(bValue);
    else if (itemSlotObj) itemSlotObj->SetGradeSprite(bValue);
}

void GiftSlot::SetBackGroundSprite(bool bValue) {
    if (giftData.Kind() == PET && petSlotObj) petSlotObj->SetBackGroundSprite(bValue);
    else if (itemSlotObj) itemSlotObj->SetBackGroundSprite(bValue);
    else if (tokenSlotObj) tokenSlotObj->SetBackgroundSprite(bValue);
}
