#include "features/gacha/show/GachaResultCards.h"

#include "features/gacha/show/GachaResultUITarget.h"
#include "game/Window.h"
#include "game/pets/PetManager.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/ItemSlotShowableData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(GachaResultItemTemplate);
COMPONENT(GachaResultPetTemplate);
COMPONENT(GachaResultTokenTemplate);
COMPONENT(GachaResultTemplate);

static void ShowTier(Kit2dSprite& sprite, const Tier* tier) {
    const bool hasTier = tier && tier != &*Tier::NONE;
    sprite.Object().SetActive(hasTier);
    if (hasTier) sprite.SetSprite(tier->Value);
}
/// The slot itself doesn't react to taps, so a tap on it continues the animation, like a tap anywhere else.
static CommonSlot& ShowIn(Ref<CommonSlot>& slot, const Ref<SceneObject>& place, const auto&... content) {
    CommonSlot& shown = SlotIn(slot, place);
    shown.Init(content...);
    shown.SetBlock(true);
    return shown;
}
static void ShowTradable(CustomTextMesh& text, bool isTradable) {
    text.SetText(cText::GetText(isTradable ? ThingTexts::Tradable : ThingTexts::NotTradable));
}

void PlaceOnUprightLines(const std::vector<Ref<SceneObject>>& cards, Vector2 pitch) {
    constexpr size_t most = 4;
    const size_t lines = (cards.size() + most - 1) / most;
    const size_t perLine = (cards.size() + lines - 1) / std::max<size_t>(lines, 1);
    for (size_t i = 0; i < cards.size(); i++) {
        const size_t line = i / perLine, onLine = std::min(perLine, cards.size() - line * perLine);
        const float right = static_cast<float>(i % perLine) - static_cast<float>(onLine - 1) / 2;
        const float up = static_cast<float>(lines - 1) / 2 - static_cast<float>(line);
        cards[i]->SetLocalPosition({pitch.x * right, pitch.y * up, cards[i]->LocalPosition().z});
    }
}

void GachaResultItemTemplate::NameFields(Fields& f) {
    f("GradeSprite", GradeSprite);
    f("NameTMesh", NameTMesh);
    f("TradableTMesh", TradableTMesh);
    f("slotRoot", slotRoot);
    f("notificationMark", notificationMark);
}

void GachaResultItemTemplate::SetData(const GachaResultUITarget& target, bool isTradable) {
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(target.id);
    if (!item) return;
    ShowTier(*GradeSprite, item->Tier);
    NameTMesh->SetText(item->m_strName);
    ShowTradable(*TradableTMesh, isTradable);
    const int count = target.count > 1 ? target.count : -1;
    ShowIn(slot, slotRoot, ItemSlotShowableData::GetSlotData(item, {.showGrade = false, .itemCount = count}));
    notificationMark->SetActive(target.showNotificationMark);
}

void GachaResultPetTemplate::NameFields(Fields& f) {
    f("GradeSprite", GradeSprite);
    f("TypeSprite", TypeSprite);
    f("NameTMesh", NameTMesh);
    f("TradableTMesh", TradableTMesh);
    f("ObjectArea", ObjectArea);
}

void GachaResultPetTemplate::SetData(int petID, bool isTradable) {
    if (modeObj) Destroy(modeObj);
    modeObj = nullptr;
    const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(petID);
    if (!pet) return;
    ShowTier(*GradeSprite, pet->Tier);
    TypeSprite->SetSprite(Constants::GetAttributeSpriteName(AttributeType{pet->m_nAttributeType}));
    NameTMesh->SetText(pet->m_strName);
    CommonUtil::SetAlignCenterFromSpriteTMesh(TypeSprite, NameTMesh, 1);
    ShowTradable(*TradableTMesh, isTradable);
    constexpr float size = 60, facingUs = 180;
    modeObj = PetManager::Instance()->loadPetPrefabOnUI(petID, ObjectArea, {size, size, size}, facingUs);
}

void GachaResultTokenTemplate::NameFields(Fields& f) {
    f("NameTMesh", NameTMesh);
    f("slotRoot", slotRoot);
}

void GachaResultTokenTemplate::SetData(const GachaResultUITarget& target) {
    using enum GachaResultUITarget::TargetType;
    static const std::map<GachaResultUITarget::TargetType, E_GIFT_TYPE> currencies = {
        {Dia, E_GIFT_TYPE::DIA}, {Mileage, E_GIFT_TYPE::MILEAGE}, {BuddyPoint, E_GIFT_TYPE::BUDDY_POINT},
        {Gold, E_GIFT_TYPE::GOLD}};
    const auto currency = currencies.find(target.targetType);
    if (currency == currencies.end()) return;
    const GiftData gift(currency->second, 0, target.id);
    NameTMesh->SetText(Constants::GetGiftName(gift));
    ShowIn(slot, slotRoot, std::optional(gift));
}

void GachaResultTemplate::NameFields(Fields& f) {
    f("TypeSprite", TypeSprite);
    f("NameTMesh", NameTMesh);
    f("ObjectArea", ObjectArea);
    f("ITEM_SLOT_SIZE", ITEM_SLOT_SIZE);
}

template <class... Content>
void GachaResultTemplate::Fill(const std::string& name, Content... content) {
    NameTMesh->SetText(name);
    CommonSlot& slot = ShowIn(itemSlot, ObjectArea, content...);
    slot.Object().SetLocalScale({ITEM_SLOT_SIZE, ITEM_SLOT_SIZE, ITEM_SLOT_SIZE});
    slot.SetFxOutLine(E_OUTLINE_OPTION::NONE);
    slot.SetSoulEffect(E_SOUL_EFFECT_OPTION::NONE);
}

void GachaResultTemplate::Init(const PetGameData* pet) {
    if (itemSlot || !pet) return;
    Fill(pet->m_strName, pet);
    TypeSprite->Object().SetActive(true);
    TypeSprite->SetSprite(Constants::GetAttributeSpriteName(AttributeType{pet->m_nAttributeType}));
    CommonUtil::SetAlignCenterFromSpriteTMesh(TypeSprite, NameTMesh, 1);
}

void GachaResultTemplate::Init(const ItemGameData* item, int count) {
    if (itemSlot || !item) return;
    TypeSprite->Object().SetActive(false);
    Fill(item->m_strName, item, count, false);
}

void GachaResultTemplate::Init(const GiftData& gift) {
    if (itemSlot) return;
    if (gift.Kind() == E_GIFT_TYPE::PET) return Init(PetDataManager::Instance()->GetPetDataByID(gift.gift));
    if (gift.Kind() == E_GIFT_TYPE::ITEM)
        return Init(ItemDataManager::Instance()->GetItemData(gift.gift), gift.item_count);
    TypeSprite->Object().SetActive(false);
    Fill(Constants::GetGiftName(gift), std::optional(gift));
}

void GachaResultTemplate::Release() { ReleaseSlot(itemSlot); }
