#include "features/dungeon/select/DungeonSlotTemplate2.h"

#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/select/DungeonRewardPopup.h"
#include "features/dungeon/select/DungeonSuggestStats.h"
#include "game/Window.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "user/requests/PetInfoPopup.h"

COMPONENT(DungeonSlotTemplate2);

static constexpr int PotionsText = 261916;
static constexpr float SlotScale = 1.2f;

void DungeonSlotTemplate2::Init(Clicked clicked) {
    onClicked = std::move(clicked);
    Deselect();
    LockedGO->SetActive(false);
    for (size_t i = slots.size(); i < slotPos.size(); i++) {
        slots.push_back(Instantiate(CommonSlotTemplate(), slotPos[i]));
        slots.back()->Object().SetLocalPosition({});
        slots.back()->Object().SetLocalScale({SlotScale, SlotScale, SlotScale});
    }
}

void DungeonSlotTemplate2::ShowData(const DungeonData& data) {
    const bool hasDetails = CustomConfig::ContentsActivationSetting()->MultiDungeonDetailInfo();
    Object().SetActive(true);
    showingData = &data;
    TitleName->SetText(data.GetDungeonName());
    RecomAttackName->SetText(hasDetails ? "" : DungeonSuggestStats::AttackOf(data));
    showDetailBtn->SetActive(hasDetails);
    RecomPotionCnt->SetText(Format("{0}: {1}", cText::GetText(PotionsText), data.limit_potion));
    LockedText->SetText(FilledText(DungeonTerms::FromLevelText, {{ReplacingValueType::LEVEL, data.level_limit}}));
    ShowLock();
    ShowRewards();
}

void DungeonSlotTemplate2::ShowLock() {
    LockedGO->SetActive(showingData && OwnData().Level() < showingData->level_limit);
}

void DungeonSlotTemplate2::ShowRewards() {
    const MakeData* rewards =
        MakeDataManager::Instance()->GetMakeData_ByDungeonRewardId(showingData->primary_reward_list);
    for (size_t i = 0; i < slots.size(); i++) {
        const auto reward = rewards ? rewards->GetMatColumnInfoEnumerator().at(i) : MakeData::RawMaterialColumnInfo{};
        slots[i]->Object().SetActive(reward.IsColumnValid() && SetSlot(*slots[i], reward.package_type, reward.itemID));
    }
}

bool DungeonSlotTemplate2::SetSlot(CommonSlot& slot, int giftType, int id) {
    if (E_GIFT_TYPE{giftType} == E_GIFT_TYPE::PET) {
        const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(id);
        if (pet) slot.Init(pet, [pet](Ref<CommonSlot>) { PetInfoPopup::Open(*pet); });
        return pet;
    }
    const ItemGameData* item =
        E_GIFT_TYPE{giftType} == E_GIFT_TYPE::ITEM ? ItemDataManager::Instance()->GetItemData(id) : nullptr;
    if (item) slot.Init_OpenBook(item);
    return item;
}

void DungeonSlotTemplate2::OnClicked() {
    if (onClicked) onClicked(this);
}
void DungeonSlotTemplate2::OnClickItemList() {
    if (showingData)
        OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_DungeonReward>(showingData->dungeon_id));
}
void DungeonSlotTemplate2::OnClickDetailInfo() {
    if (showingData) DungeonSuggestStats::Open(*showingData);
}

void DungeonSlotTemplate2::NameFields(Fields& f) {
    f("TitleName", TitleName);
    f("RecomAttackName", RecomAttackName);
    f("RecomPotionCnt", RecomPotionCnt);
    f("LockedText", LockedText);
    f("SelectGO", SelectGO);
    f("LockedGO", LockedGO);
    f("slotPos", slotPos);
    f("showDetailBtn", showDetailBtn);
    f.Action("OnClicked", &DungeonSlotTemplate2::OnClicked);
    f.Action("OnClickItemList", &DungeonSlotTemplate2::OnClickItemList);
    f.Action("OnClickDetailInfo", &DungeonSlotTemplate2::OnClickDetailInfo);
}
