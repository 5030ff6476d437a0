#include "features/events/bingo/BingoRewards.h"

#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonUtilRewards.h"

#include <ranges>

COMPONENT(BingoRewardSlot);
COMPONENT(BingoRewardView);
COMPONENT(BingoRewardPopup);

using enum E_GIFT_TYPE;

static constexpr int RewardLinesText = 262888;

void BingoRewardSlot::NameFields(Fields& f) {
    f.Optional("rewardItem", rewardItem);
    f.Optional("lineTMesh", lineTMesh);
    f.Optional("rewardItemNameTMesh", rewardItemNameTMesh);
    f.Optional("receiveGo", receiveGo);
}

void BingoRewardSlot::Render(const GiftData& gift, int number, int bingoCount) {
    if (rewardItem) rewardItem->Show(std::vector{gift});
    if (lineTMesh) lineTMesh->SetText(FilledText(RewardLinesText, {{"{count}", number}}));
    if (rewardItemNameTMesh) rewardItemNameTMesh->SetText(CommonUtil::GetGiftDataToNameAndCount(gift));
    if (receiveGo) receiveGo->SetActive(bingoCount >= number);
}

void BingoRewardSlot::Release() {
    if (rewardItem) rewardItem->Clear();
}

void BingoRewardView::NameFields(Fields& f) {
    list.NameFields(f, "scrollableArea", "bingoRewardSlotPrefab");
    f.Action("HideRewards", &BingoRewardView::Release);
}

void BingoRewardView::Init(const std::vector<GiftData>& rewards, int bingoCount) {
    Object().SetActive(true);
    int line = 0;
    list.Fill(rewards | std::views::drop(1),
              [&](BingoRewardSlot& row, const GiftData& gift) { row.Render(gift, ++line, bingoCount); });
}

void BingoRewardView::Release() {
    for (const auto& row : list.rows) row->Release();
    Object().SetActive(false);
}

// A single reward.

void BingoRewardPopup::NameFields(Fields& f) {
    f("giftSlot", giftSlot);
    f("itemText", itemText);
    f.Action("HideGain", &BingoRewardPopup::Close);
}

void BingoRewardPopup::Ready() { previousPotionCount = OwnData().hp_potion; }

static int TokenName(E_GIFT_TYPE kind) {
    switch (kind) {
    case GOLD: return 260001;
    case DIA: return 260002;
    case BLUE_DIA: return 263232;
    case BUDDY_POINT: return 260003;
    case HP_POTION: return 260033;
    case MILEAGE: return 260004;
    case EXP: return 260007;
    default: return 0;
    }
}

void BingoRewardPopup::Show(const Record& goods) {
    const RecordReader read("a bingo reward", *goods);
    const auto kind = static_cast<E_GIFT_TYPE>(read.Get<uint8_t>("1"));
    int id = 0;
    std::string text;
    if (kind == ITEM) {
        id = UserItemData(read.Get<Record>("5")).m_nItemId();
        if (const ItemGameData* item = ItemDataManager::Instance()->GetItemData(id)) text = item->m_strName;
    } else if (kind == PET) {
        id = read.Get<int>("2");
        if (const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(id)) text = pet->m_strName;
    } else if (const int name = TokenName(kind)) {
        const int amount = kind == HP_POTION ? read.Get<int16_t>("3") - previousPotionCount : read.Get<int>("6");
        text = cText::GetText(name);
        if (amount > 1) text += " x " + std::to_string(amount);
    }
    itemText->SetText(text);
    giftSlot->Show(std::vector{GiftData(kind, id, 1)});
    Object().SetActive(true);
}

void BingoRewardPopup::Close() { Object().SetActive(false); }
