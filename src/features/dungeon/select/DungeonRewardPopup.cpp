#include "features/dungeon/select/DungeonRewardPopup.h"

#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/net/Protocol.h"
#include "user/requests/PetInfoPopup.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(DungeonRewardPopupUI);

void DungeonRewardPopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("Tabs", Tabs);
    f("ItemScrollArea", ItemScrollArea);
}

void DungeonRewardPopupUI::OnWake() {
    Tabs->OnChange.Add(this, [this](auto) { SetTabs(Tabs->SelectedIndex()); });
}

void DungeonRewardPopupUI::SetScreen(const OpenRequest& data) {
    const int dungeon = RequestAs<Game_Popup_DungeonReward>(data).dungeonID;
    asking = std::make_unique<RequestGuard>();
    asking->Ask(Protocol::DUNGEON_REWARD_LIST, Keys({{"1", dungeon}}), {}, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        dropDataList.clear();
        for (const Record& record : RecordReader("a dungeon's drops", *answer.reply).Objects("1"))
            dropDataList.push_back({record->GetByte("1"), record->GetInt("2")});
        if (Tabs->SelectedIndex() == 0) SetTabs(0);
        else Tabs->SetSelectedIndex(0);
    });
}

void DungeonRewardPopupUI::SetTabs(int selectIndex) {
    constexpr float scale = 0.9f;
    const E_GIFT_TYPE kind = selectIndex == 1 ? E_GIFT_TYPE::PET : E_GIFT_TYPE::ITEM;
    const auto items = ItemDataManager::Instance();
    std::vector<DropData> shown;
    std::ranges::copy_if(dropDataList, std::back_inserter(shown), [=](const DropData& drop) {
        const bool isKnown = kind == E_GIFT_TYPE::PET
                                 ? PetDataManager::Instance()->GetPetDataByID(drop.itemID) != nullptr
                                 : items->GetItemData(drop.itemID, [] {}) != nullptr;
        return E_GIFT_TYPE{drop.itemType} == kind && isKnown;
    });
    std::ranges::stable_sort(shown, {}, [&](const DropData& drop) {
        if (kind == E_GIFT_TYPE::PET) return std::pair(drop.itemID, 0);
        const ItemGameData* item = items->GetItemData(drop.itemID);
        return std::pair(static_cast<int>(item->m_nItemType), static_cast<int>(item->ItemLevel));
    });

    RefillSlots(*ItemScrollArea, slots, static_cast<int>(shown.size()), [&](CommonSlot& slot, int index) {
        const int id = shown[static_cast<size_t>(index)].itemID;
        slot.Object().SetLocalScale({scale, scale, scale});
        slot.Init(GiftData(kind, id, 1), CommonSlot::OnSlot([kind, id](Ref<CommonSlot>) {
            if (kind == E_GIFT_TYPE::PET) return PetInfoPopup::Open(*PetDataManager::Instance()->GetPetDataByID(id));
            const ItemGameData* item = ItemDataManager::Instance()->GetItemData(id);
            OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(item, false));
        }));
    });
}

void DungeonRewardPopupUI::OnDestroy() {
    ReleaseSlots(slots);
    OrvaneUIPopup::OnDestroy();
}
