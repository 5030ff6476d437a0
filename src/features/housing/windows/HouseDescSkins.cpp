// The page for changing the house's appearance.
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/windows/HouseDescUI.h"
#include "features/housing/windows/HousingSlots.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/badges/Notices.h"
#include "user/house/HousingTexts.h"
#include "user/slots/SkinProfileSlot.h"
#include "user/slots/lists/SlotGrid.h"

static constexpr int ChangedText = 240041;
enum SkinTab : int { Backgrounds, Blocked, Skins };

void HouseDescUI::ShowContentsSkin() {
    house->GetHousingSkin(
        Bound(this, [this](const auto& skins, const auto& backgrounds) { SetSkinInfo(skins, backgrounds); }));
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::HousingDetailSkin, false);
}

void HouseDescUI::OnSkinContentsTabClicked() {
    if (skinTab->SelectedIndex() != Blocked) return ShowContentsSkin();
    skinTab->SetSelectedIndex(Backgrounds);
    OrvaneUIManager::YesPopup(RefusalTexts::NotAvailable);
}

/// Adds all skins or backgrounds of a table. For those that the player owns, uses the owned data.
static void AddLooks(std::vector<std::shared_ptr<SkinListSlot>>& items, const auto& rows, const auto& owned) {
    for (const auto& row : rows) {
        const auto mine = std::ranges::find_if(owned, [&](const auto& each) { return each.data->id == row.id; });
        items.push_back(mine == std::end(owned) ? std::make_shared<SkinListSlot>(row)
                                                : std::make_shared<SkinListSlot>(*mine));
    }
}

void HouseDescUI::SetSkinInfo(const std::vector<HouseSkinInvenData>& skins,
                              const std::vector<BGSkinInvenData>& backgrounds) {
    std::vector<std::shared_ptr<SkinListSlot>> items;
    const auto tables = HousingDataManager::Instance();
    if (skinTab->SelectedIndex() == Skins) AddLooks(items, tables->GetHouseSkinDataList(), skins);
    else AddLooks(items, tables->GetBGSkinDataList(), backgrounds);
    std::ranges::stable_sort(items, {}, [](const auto& item) {
        return std::pair(item->isUsing ? 0 : item->owning ? 1 : 2, item->id);
    });
    RefillSlotGrid(*skinScroll, showingSkinSlotList, static_cast<int>(items.size()), {}, [&](int i) {
        const auto slot = TakeCommonSlot();
        slot->Init(CommonSlot::Showable(items[i]),
                   CommonSlot::OnSlot(Bound(this, [this, item = items[i]](Ref<CommonSlot>) { SelectItem(item); })));
        return slot;
    });
    if (!items.empty()) SelectItem(items.front());
}

void HouseDescUI::SelectItem(std::shared_ptr<SkinListSlot> item) {
    curSelectedItem = std::move(item);
    for (const auto& slot : showingSkinSlotList) slot->SetSelect(slot->m_ShowableData == curSelectedItem);
    profileSlot->Init(CommonSlot::Showable(std::make_shared<SkinProfileSlot>(curSelectedItem)));
    selectedSkinName->SetText(curSelectedItem->name);
    selectedSkinState->SetText(curSelectedItem->state());
    selectedSkinDesc->SetText(curSelectedItem->desc);
    applyButton->SetActive(curSelectedItem->owning);
    applyButton->SetText(curSelectedItem->isUsing ? HousingTexts::InUse : ButtonTexts::Use);
    applyButton->SetBlock(curSelectedItem->isUsing);
}

void HouseDescUI::OnApplyButtonClicked() {
    if (!curSelectedItem || curSelectedItem->isUsing) return;
    const bool isSkin = curSelectedItem->skinType == SkinListSlot::SkinType::House;
    const auto answered = [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        Close();
        TellInField(ChangedText);
    };
    using enum HouseCommands::Look;
    HouseCommands::OnRequestSelectHouseSkin(guard, isSkin ? Skin : Background, curSelectedItem->id, answered);
}
