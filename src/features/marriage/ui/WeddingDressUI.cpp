#include "features/marriage/ui/WeddingDressUI.h"

#include "engine/Format.h"
#include "features/looks/FittingModel.h"
#include "features/shop/npc/ItemShopServices.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/friends/FriendManager.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/shops/ItemShopDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "ground/ui/widgets/text/CommonMarqueeText.h"
#include "user/slots/CustomUtilsBag.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(WeddingDressUISlot);
COMPONENT(WeddingDressUI);

static constexpr int NoDiaText = 260430, NoPointsText = 260484;
static constexpr float DressedSize = 19;

// An outfit.

static size_t PlaceOf(const ItemShopData& line) {
    switch (line.ItemData->m_eItemBaseType) {
    case ItemBaseType::COSTUME_HELMET: return 0;
    case ItemBaseType::COSTUME_UPPER: return 1;
    default: return 2;
    }
}

std::vector<WeddingDressInfo> WeddingDressInfo::AllFor(bool isMale) {
    std::vector<const ItemShopData*> lines;
    for (const ItemShopData& each : ItemShopDataManager::Instance()->ItemShopDataList())
        if (each.ShopType() == ShopType::WeddingDress && each.page == (isMale ? 1 : 2) && each.ItemData)
            lines.push_back(&each);
    std::ranges::stable_sort(lines, {}, &ItemShopData::item_order);
    std::vector<WeddingDressInfo> dresses;
    for (size_t i = 0; i + 3 <= lines.size(); i += 3) {
        WeddingDressInfo dress;
        for (const ItemShopData* each : {lines[i], lines[i + 1], lines[i + 2]}) {
            dress.pieces[PlaceOf(*each)] = each;
            dress.Price += each->elly + each->cash + each->buddy;
        }
        if (std::ranges::count(dress.pieces, nullptr)) continue;
        const auto set = BuffDataManager::Instance()->GetSetTableData(lines[i]->ItemData->m_nSetTableId);
        if (set.begin() != set.end()) dress.Name = (*set.begin()).set_name;
        dress.PriceType = dress.pieces[0]->Price().currency;
        dresses.push_back(dress);
    }
    return dresses;
}

static void ShowPieces(const WeddingDressInfo& dress, std::vector<Ref<CommonSlot>>& slots,
                       const std::vector<Ref<SceneObject>>& roots) {
    for (size_t i = 0; i < std::min(roots.size(), dress.pieces.size()); i++) {
        if (slots.size() == i) {
            slots.push_back(TakeCommonSlot());
            slots[i]->SetParent(roots[i]);
        }
        slots[i]->Init(dress.pieces[i]->ItemData);
        slots[i]->FitTo(48);
    }
}

// A row.

void WeddingDressUISlot::NameFields(Fields& f) {
    f("slotRoots", slotRoots);
    f("nameText", nameText);
    f("previewButton", previewButton);
    f("cancelButton", cancelButton);
    f("selectedViewRoot", selectedViewRoot);
}

void WeddingDressUISlot::SetData(const WeddingDressLine& newLine) {
    line = newLine;
    ShowPieces(line.dress, slots, slotRoots);
    nameText->Init(line.dress.Name, {E_COMMONM_MARQUEE_SPACE_TYPE::HALF_BLOCK, 1});
    nameText->PlayAuto(10, 0);
    selectedViewRoot->SetActive(line.isSelected);
    previewButton->Object().SetActive(!line.isSelected);
    cancelButton->Object().SetActive(line.isSelected);
    const auto choose = [this](bool isOn) {
        const WeddingDressLine chosen = line; // copied, since the callback makes the list reuse this row
        chosen.onChoose(isOn ? &chosen.dress : nullptr);
    };
    previewButton->Init(this, [choose] { choose(true); });
    cancelButton->Init(this, [choose] { choose(false); });
}

void WeddingDressUISlot::OnDestroy() { ReleaseSlots(slots); }

// Window.

void WeddingDressUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scroll", scroll);
    f("emptyScrollNoti", emptyScrollNoti);
    f("priceShowerRoot", priceShowerRoot);
    f("figure", figure);
    f("resetButton", resetButton);
    f("buyButton", buyButton);
    f("priceTokenSprite", priceTokenSprite);
    f("priceText", priceText);
    f("slotRoots", slotRoots);
    f.Action("OnCloseClicked", &WeddingDressUI::OnCloseClicked);
}

void WeddingDressUI::SetScreen(const OpenRequest& data) {
    OrvaneUIPopup::SetScreen(data);
    if (!list) list = scroll->ToHelper<WeddingDressUISlot, WeddingDressLine>();
    dresses = WeddingDressInfo::AllFor(OwnData().Gender == GenderType::MALE);
    emptyScrollNoti->SetActive(dresses.empty());
    resetButton->Init(this, [this] { Choose(nullptr); });
    buyButton->Init(this, &WeddingDressUI::Buy);
    Choose(nullptr);
}

void WeddingDressUI::ShowList() {
    std::vector<WeddingDressLine> lines;
    for (const WeddingDressInfo& each : dresses)
        lines.push_back(
            {each, each == nowSelectedDress, Bound(this, [this](const WeddingDressInfo* dress) { Choose(dress); })});
    list->SetData(std::move(lines), false);
}

void WeddingDressUI::Choose(const WeddingDressInfo* dress) {
    nowSelectedDress = dress ? std::optional(*dress) : std::nullopt;
    ShowList();
    figure->Show(OwnData(), DressedSize);
    if (figure->Figure()) figure->Figure()->ShowWeapon(false);
    buyButton->SetBlock(!dress);
    priceShowerRoot->SetActive(dress != nullptr);
    for (const auto& root : slotRoots) root->SetActive(dress != nullptr);
    if (!dress) return;
    figure->TakeOffCostumes();
    for (const ItemShopData* piece : dress->pieces) figure->PutOn(*piece->ItemData);
    ShowPieces(*dress, slots, slotRoots);
    priceText->SetText(FormatNumber(dress->Price, "n0"));
    if (dress->PriceType) priceTokenSprite->SetSprite(Constants::GetGiftIconString(dress->PriceType));
}

/// The text that says what the player has too little of; 0 if nothing.
static int LackOf(const WeddingDressInfo& dress) {
    if (dress.PriceType == GiftType::DIA && AccountDataManager::Instance()->Dia() < dress.Price) return NoDiaText;
    if (dress.PriceType == GiftType::GOLD && OwnData().Gold() < dress.Price) return PurchaseTexts::TooLittleGold;
    if (dress.PriceType == GiftType::BUDDY_POINT && FriendManager::Instance()->FriendPoint() < dress.Price)
        return NoPointsText;
    return 0;
}

void WeddingDressUI::Buy() {
    if (!nowSelectedDress || isBuying) return;
    const auto buy = Bound(this, [this] {
        if (!nowSelectedDress || isBuying) return;
        if (const int lack = LackOf(*nowSelectedDress)) {
            OrvaneUIManager::YesPopup(lack);
            return;
        }
        if (!CustomUtils::HasRoomFor(E_GIFT_TYPE::ITEM, static_cast<int>(nowSelectedDress->pieces.size()))) return;
        isBuying = true;
        BuyPieces(*nowSelectedDress, 0, true, this);
    });
    const WeddingDressInfo& dress = *nowSelectedDress;
    if (dress.PriceType) AskToPay(dress.Name, dress.Price, dress.PriceType->ConvertToPayType(), buy);
    else OrvaneUIManager::YesNoPopup(FilledText(PurchaseTexts::Sure, {{"{item_name}", dress.Name}}), buy);
}

/// Buys the pieces of an outfit one after another, even if the window has closed. If one piece is refused, the others
/// are still bought.
void WeddingDressUI::BuyPieces(WeddingDressInfo dress, size_t next, bool hasAll, Ref<WeddingDressUI> window) {
    const ItemShopData& piece = *dress.pieces[next];
    ItemShopBuyService::BuyQuietly(piece, [=](const RequestGuard::Answer& answer) {
        const bool hasThese = hasAll && answer;
        if (next + 1 < dress.pieces.size()) return BuyPieces(dress, next + 1, hasThese, window);
        if (window) window->isBuying = false;
        if (!hasThese) return;
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
        TellBriefly(PurchaseTexts::Bought, 3);
    });
}

void WeddingDressUI::OnCloseClicked() {
    if (!isBuying) Close();
}

bool WeddingDressUI::OnClickBackBtn() { return !isBuying && OrvaneUIPopup::OnClickBackBtn(); }

void WeddingDressUI::OnDestroy() {
    ReleaseSlots(slots);
    OrvaneUIPopup::OnDestroy();
}
