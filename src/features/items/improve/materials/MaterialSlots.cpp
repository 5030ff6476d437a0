#include "features/items/improve/materials/MaterialSlots.h"

#include "engine/Pixels.h"
#include "features/detail/CommonDetail.h"
#include "features/items/bag/pick/PopupInventoryListUI.h"
#include "features/items/improve/ItemPickList.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/badges/Notices.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/slots/MaterialSlotViewStrategy.h"
#include "user/slots/lists/SlotGrid.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(CountBox);
COMPONENT(MaterialSlots);

namespace {

/// Describes a slot's material. Created again whenever the material changes.
struct MatSlotInfo : IMatSlotInfo {
    MatSlotInfo(const MakeData::MaterialInfo& material, size_t index, std::shared_ptr<UserItemData> picked)
        : material(material), index(static_cast<int>(index)), picked(std::move(picked)) {}
    bool IsGroup() const override { return material.IsGroup; }
    int Index() const override { return index; }
    std::shared_ptr<UserItemData> SelectedItem() const override { return picked; }
    int ItemID() const override { return material.itemID; }
    int RequireCount() const override { return material.IsGroup ? 1 : material.requiredCount; }

    const MakeData::MaterialInfo material;
    const int index;
    const std::shared_ptr<UserItemData> picked;
};

} // namespace

void CountBox::NameFields(Fields& f) {
    f("backGround", backGround);
    f("countText", countText);
    f("mask", mask);
}

void CountBox::Init(int maxCount, int curCount, bool masksWhatIsShort) {
    const bool isShort = curCount < maxCount;
    countText->SetText(Format("{0}/{1}", curCount, maxCount));
    CommonSlot::SetSprite(backGround, isShort ? "c_window_45" : "c_window_58");
    mask->SetActive(isShort && masksWhatIsShort);
}

void MaterialSlots::NameFields(Fields& f) {
    f("places", places);
    f("countBoxes", countBoxes);
    f("highlightingArrow", highlightingArrow);
    f.Optional("candidates", candidates);
}

void MaterialSlots::OnWake() {
    for (const auto& place : places) {
        const auto slot = slots.emplace_back(Instantiate(CommonSlotTemplate(), place));
        slot->Object().SetLocalPosition({});
    }
    Follow(this, [] { return OwnBagState(); }, [this] {
        Refresh();
        OnPick();
    });
    if (!candidates) return;
    candidates->SetActiveCloseButton(true);
    candidates->onClickCloseButton = [this] { ClosePicking(); };
}

void MaterialSlots::Show(Materials materials, const Item& keptItem, int howOften) {
    ClosePicking();
    materialInfos = std::move(materials);
    materialInfos.erase(materialInfos.begin() + std::min(materialInfos.size(), slots.size()), materialInfos.end());
    picked.assign(materialInfos.size(), nullptr);
    kept = keptItem;
    times = howOften;
    Refresh();
}

void MaterialSlots::Refresh() {
    for (Item& item : picked)
        if (item && !OwnData().CharItemInfo.GetUserItemByTempKey(item->m_nNo)) item = nullptr;
    for (size_t i = 0; i < slots.size(); ++i) {
        places[i]->SetActive(i < materialInfos.size());
        if (i < materialInfos.size()) ShowMaterial(i);
    }
    ShowArrowAtUnselectedSlot();
}

auto MaterialSlots::Unusable() const -> Items {
    Items items = OwnData().CharItemInfo.UserItemList();
    std::erase_if(items,
                  [this](const Item& item) { return item != kept && !item->IsEquipped() && item->isLocked() != true; });
    return items;
}

auto MaterialSlots::Candidates(size_t i) const -> Items {
    const Items unusable = Unusable();
    Items items = OwnData().CharItemInfo.UserItemList();
    std::erase_if(items, [&](const Item& item) {
        return !std::ranges::count(materialInfos[i].itemIDs, item->m_nItemId()) || std::ranges::count(unusable, item) ||
               std::ranges::count(picked, item);
    });
    return items;
}

void MaterialSlots::ShowMaterial(size_t i) {
    const MakeData::MaterialInfo& material = materialInfos[i];
    const std::any info = std::shared_ptr<IMatSlotInfo>(std::make_shared<MatSlotInfo>(material, i, picked[i]));
    const auto look = picked[i] ? std::make_shared<MaterialSlotViewStrategy>(material, picked[i], info)
                                : std::make_shared<MaterialSlotViewStrategy>(material, info);
    slots[i]->Init(CommonSlot::Showable(look), [this, i](Ref<CommonSlot>) { Touch(i); });
    countBoxes[i]->Object().SetActive(!material.IsGroup || candidates);
    if (!material.IsGroup)
        return countBoxes[i]->Init(material.requiredCount * times,
                                   OwnData().CharItemInfo.GetUserItemCount(material.itemID, Unusable()));
    countBoxes[i]->Init(1, picked[i] ? 1 : 0, false);
    slots[i]->SetMask(candidates && !picked[i] && Candidates(i).empty());
}

void MaterialSlots::Touch(size_t i) {
    ClosePicking();
    const MakeData::MaterialInfo material = materialInfos.at(i);
    if (!material.IsGroup) {
        const ItemGameData* item = ItemDataManager::Instance()->GetItemData(material.itemID);
        return void(OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(item, false)));
    }
    Pick(i, nullptr);
    const std::string name = cText::GetText(material.nameID, "TEXT_ERROR");
    if (candidates && !Candidates(i).empty()) return ShowCandidates(i);
    if (candidates) {
        TellInField(RefusalTexts::NothingFits);
        return SimpleDescribedUI::Instance()->Show(name, slots[i]->Object().Position() + Vector3(0, 0, -5),
                                                   SimpleDescribedUI::ShowingAnchor::LowerLeft, true);
    }
    std::vector<int64_t> taken;
    for (const Items& items : {picked, Unusable()})
        for (const Item& item : items)
            if (item) taken.push_back(item->m_nNo);
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVENTORY_LIST);
    request->Put("name", name); // a note next to the slot would be hidden behind the list
    request->Put("showItems", material.itemIDs);
    request->Put("alreadySelectedUserItems", taken);
    request->Put("OnSelectItem", PopupInventoryListUI::OnSelect(Bound(this, [this, i](Item item) {
                     if (i < materialInfos.size()) Pick(i, item);
                     ClosePicking();
                 })));
    materialListUI = OrvaneUIManager::OpenUIControl(request);
    if (materialListUI) materialListUI->OnClose.Add(this, [this] { ShowArrowAtUnselectedSlot(); });
    ShowArrowAt(i);
}

void MaterialSlots::ShowCandidates(size_t i) {
    const auto fits = [items = Candidates(i)](const UserItemData& item) {
        return std::ranges::any_of(items, [&](const Item& each) { return each.get() == &item; });
    };
    ShowItemsToPick(*candidates, fits, [this, i](const Item& item) { ShowDetails(i, item); }, materialInfos[i].nameID);
    candidates->Object().SetActive(true);
    ShowArrowAt(i);
}

void MaterialSlots::ShowDetails(size_t i, const Item& candidate) {
    constexpr float aboveMiddle = 18 / PixelsPerUnit;
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    // In front of these slots and of this window, which may itself be a popup.
    const float depthOfPanel = OrvaneUIManager::Instance()->GetTopPositionZ() + 50;
    const Vector3 at = Object().Matrix().Point({0, aboveMiddle, 0});
    setting.SetPositionWithOverWriteZ({at.x, at.y, candidates->Object().Position().z});
    setting.position.z -= depthOfPanel + 10;
    setting.AddButton(true, setting.Text, true, cText::GetText(ButtonTexts::Choose));
    CommonDetail::Instance()->Show(candidate, setting, Bound(this, [=, this](const CommonDetailEvent& event) {
                                       if (event.eventType == CommonDetailEvent::Close)
                                           return ShowCandidates(i); // the new list has no selection mark
                                       if (event.eventType != CommonDetailEvent::UserCustom) return;
                                       Pick(i, candidate);
                                       ClosePicking();
                                   }));
}

void MaterialSlots::Pick(size_t i, const Item& item) {
    picked.at(i) = item;
    ShowMaterial(i);
    OnPick();
}

void MaterialSlots::ClosePicking() {
    if (const auto list = std::exchange(materialListUI, nullptr)) list->CloseIfNotDestoried();
    if (!candidates || !candidates->Object().ActiveSelf()) return;
    candidates->Object().SetActive(false);
    CommonDetail::Instance()->Hide();
    ShowArrowAtUnselectedSlot();
}

void MaterialSlots::ShowArrowAt(size_t index) {
    for (size_t i = 0; i < highlightingArrow.size(); ++i) highlightingArrow[i]->SetActive(i == index);
}

void MaterialSlots::ShowArrowAtUnselectedSlot() {
    size_t i = 0;
    while (i < materialInfos.size() && (!materialInfos[i].IsGroup || picked[i])) ++i;
    ShowArrowAt(i);
}

CustomUtils::GatheredMats MaterialSlots::Gather() const {
    return CustomUtils::GetMatsFromInven(materialInfos, Unusable(), slots);
}

void MaterialSlots::Put(GSObject& payload, const CustomUtils::GatheredMats& mats) {
    if (!mats.tempKeys.empty()) payload.PutLongArray("2", mats.tempKeys);
    if (mats.poolItemKeys.empty()) return;
    const Record groups = Keys({});
    for (const auto& [index, serial] : mats.poolItemKeys) groups->PutLong(std::to_string(index), serial);
    payload.PutGSObject("p", groups);
}

void MaterialSlots::UseUp(const CustomUtils::GatheredMats& mats) {
    CharacterItemInfo& bag = OwnData().CharItemInfo;
    for (size_t i = 0; i < mats.tempKeys.size(); ++i)
        bag.RemoveUserItemData(bag.GetUserItemByTempKey(mats.tempKeys[i]), static_cast<int16_t>(mats.counts[i]));
    for (const auto& [index, serial] : mats.poolItemKeys) bag.RemoveUserItemData(serial);
}
