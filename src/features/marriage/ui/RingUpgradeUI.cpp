/*
 * Runs the upgrade of the couple's ring to the next one. SetRing looks up the next ring and its
 * recipe, fills the displays and opens a bag list of the recipe's items. A picked item passes
 * through Pick, a count window and a confirmation to Register, which sends it to the service;
 * Upgrade sends its request once the materials are complete. Ring and counts are read from
 * OwnMarryRing, and changes there redraw the window. While an answer is pending, isRequesting
 * holds back further requests and closing by the player.
 */
#include "features/marriage/ui/RingUpgradeUI.h"

#include "engine/Format.h"
#include "features/items/bag/pick/ItemSelectionUI.h"
#include "features/marriage/service/MarryRingService.h"
#include "features/marriage/ui/LinkedBagList.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/text/CommonMarqueeText.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/slots/MaterialSlotViewStrategy.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(RingInfoShower);
COMPONENT(MaterialShower);
COMPONENT(RingUpgradeUI);

static constexpr int LastRingText = 263906, DoneText = 263905, HandInText = 263907, SureToHandInText = 263908,
                     HandedInText = 263909;

static constexpr float SlotWidth = 54;

// A ring.

void RingInfoShower::NameFields(Fields& f) {
    f("slotContainer", slotContainer);
    f("nameText", nameText);
    f("marqueeText", marqueeText);
}

void RingInfoShower::Show(const ItemGameData& ring, int level) {
    SlotIn(slot, slotContainer).Init(&ring);
    slot->FitTo(SlotWidth);
    nameText->SetText(ring.m_strName);
    // Joins the bonuses with a separator before each one but the first: "Attack 5" and "Defence 3"
    // become "Attack 5  +Defence 3". A ring without bonuses gives an empty text.
    std::string all;
    for (const OptionGameData* each : BuffDataManager::Instance()->GetRingOptionSlotInfos(ring, level))
        all += (all.empty() ? "" : "  +") + each->GetOptionString(false);
    marqueeText->Init(all, {E_COMMONM_MARQUEE_SPACE_TYPE::HALF_BLOCK, 1});
    marqueeText->PlayAuto(10, 1);
}

void RingInfoShower::OnDestroy() { ReleaseSlot(slot); }

// A material.

void MaterialShower::NameFields(Fields& f) {
    f("slotContainer", slotContainer);
    f("completeMark", completeMark);
    f("countText", countText);
    f("countPanelImg", countPanelImg);
}

void MaterialShower::SetData(const MakeData::MaterialInfo& material, int count) {
    const bool isComplete = count >= material.requiredCount;
    // An earlier, shorter recipe may have hidden this display.
    Object().SetActive(true);
    // The click handler copies the item id, because the material belongs to a vector that SetRing
    // replaces.
    SlotIn(slot, slotContainer)
        .Init(std::make_shared<MaterialSlotViewStrategy>(material, std::any()),
              Bound(this, [id = material.itemID](Ref<CommonSlot>) {
                  OrvaneUIManager::OpenUIControl(
                      std::make_shared<Window_ItemBook_Detail>(ItemDataManager::Instance()->GetItemData(id), false));
              }));
    slot->FitTo(SlotWidth);
    countText->SetText(Format("{0}/{1}", count, material.requiredCount));
    completeMark->SetActive(isComplete);
    countPanelImg->SetSprite(isComplete ? "c_window_58" : "c_window_45");
}

void MaterialShower::OnDestroy() { ReleaseSlot(slot); }

// The window.

void RingUpgradeUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("curRingShower", curRingShower);
    f("nextRingShower", nextRingShower);
    f("materialShowers", materialShowers);
    f("upgradeButton", upgradeButton);
    f.Action("Upgrade", &RingUpgradeUI::Upgrade);
    f.Action("OnCloseClicked", &RingUpgradeUI::OnCloseClicked);
}

void RingUpgradeUI::OnWake() {
    // The partner can also add materials and make the upgrade.
    Follow(this, [] { return OwnMarryRing().MaterialCounts; }, &RingUpgradeUI::ShowMaterials);
    // A new ring brings another recipe, so the whole window is rebuilt, not just the counts.
    Follow(this, [] { return OwnMarryRing().Item; }, &RingUpgradeUI::SetRing);
}

void RingUpgradeUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    service = RequestAs<CreateData>(data).GetValue<IMarryRingService*>("MARRY_RING_SERVICE");
    // Init can run again on the same window; removing the old handler keeps SetRing from running
    // twice for one sync.
    service->OnRingSynced.RemoveOwner(this);
    service->OnRingSynced.Add(this, &RingUpgradeUI::SetRing);
    SetRing();
}

void RingUpgradeUI::SetRing() {
    // The open list belongs to the former recipe, so it goes before a new one is opened.
    LinkedBagList::Close(listPopup);
    const ItemGameData* ring = OwnMarryRing().Item;
    // Each lookup yields null if the one before it did, so a missing ring, an upgrade id of 0 and
    // a missing recipe all end in the same check below.
    const ItemGameData* next =
        ring && ring->m_nItemUpgradeId ? ItemDataManager::Instance()->GetItemData(ring->m_nItemUpgradeId) : nullptr;
    const MakeData* recipe =
        next ? MakeDataManager::Instance()->GetMakeDataToUpgrade(ring->m_nItemUpgradeConsumeId) : nullptr;
    if (!recipe) {
        OrvaneUIManager::YesPopup(LastRingText);
        return Close();
    }
    materialInfos = recipe->materialInfos;
    curRingShower->Show(*ring, OwnMarryRing().Level);
    nextRingShower->Show(*next, 0);
    ShowMaterials();
    std::vector<int> ids;
    for (const auto& each : materialInfos) ids.push_back(each.itemID);
    listPopup =
        LinkedBagList::Open(this, ids, Bound(this, [this](std::shared_ptr<UserItemData> item) { Pick(item); }), true);
}

// Counts match the recipe by position. A list that is still empty or too short counts as 0 for the
// rest.
int RingUpgradeUI::CountOf(size_t material) const {
    const auto& counts = OwnMarryRing().MaterialCounts;
    return material < counts.size() ? counts[material] : 0;
}

// Displays beyond the recipe's length are hidden: with four displays and three materials, the last
// one.
void RingUpgradeUI::ShowMaterials() {
    for (size_t i = 0; i < materialShowers.size(); i++)
        if (i < materialInfos.size()) materialShowers[i]->SetData(materialInfos[i], CountOf(i));
        else materialShowers[i]->Hide();
}

// With 10 required and 4 added, 6 are left. An item outside the recipe gives 0, and the result is
// negative if more than required was added, so callers test for <= 0.
int RingUpgradeUI::LeftOf(int itemId) const {
    const auto found = std::ranges::find(materialInfos, itemId, &MakeData::MaterialInfo::itemID);
    return found == materialInfos.end()
               ? 0
               : found->requiredCount - CountOf(static_cast<size_t>(found - materialInfos.begin()));
}

void RingUpgradeUI::Pick(std::shared_ptr<UserItemData> item) {
    if (!item || isRequesting || LeftOf(item->m_nItemId()) <= 0) return;
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_ITEM_SELECTION_UI);
    request->Put("item", item);
    // The limit is worked out when asked for, not when the count window opens, so materials added
    // by the partner in the meantime lower it. It is 0 once this window is gone.
    request->Put("MaxCountManager",
                 std::function<int(int)>([self = Ref(this)](int itemId) { return self ? self->LeftOf(itemId) : 0; }));
    request->Put("UILabel", cText::GetText(HandInText));
    request->Put("SUIEH", ItemSelectionUI::Handler(Bound(this, [this](std::shared_ptr<UserItemData> chosen, int count) {
        // Empties the field before closing the count window, so a call that comes back during the
        // closing finds nothing left to close.
        if (const auto window = std::exchange(itemCountSelectionUI, nullptr)) window->CloseIfNotDestoried();
        if (!chosen || count <= 0) return;
        OrvaneUIManager::YesNoPopup(cText::GetText(SureToHandInText),
                                    Bound(this, [=, this] { Register(chosen, count); }));
    })));
    itemCountSelectionUI = OrvaneUIManager::OpenUIControl(request);
}

void RingUpgradeUI::Register(const std::shared_ptr<UserItemData>& item, int count) {
    // Checked again because the count window and the question leave time for another request to
    // start or for the ring to change.
    if (isRequesting || !OwnMarryRing().Item) return;
    // Set before the call, so that an answer arriving within it isn't overwritten.
    isRequesting = true;
    service->RequestRegistMaterial(OwnMarryRing().Item->m_nId, item->m_nNo, static_cast<int16_t>(count),
                                   Bound(this, [this](bool isSuccess, const Record&, const ResultCode*) {
                                       isRequesting = false;
                                       if (!isSuccess) return;
                                       OrvaneUIManager::YesPopup(HandedInText);
                                       // The list may have been closed or replaced since the
                                       // request was sent, so it is looked up only now.
                                       if (const auto list = As<PopupInventoryListUI>(listPopup)) list->RefreshItems();
                                       ShowMaterials();
                                   }));
}

void RingUpgradeUI::Upgrade() {
    if (isRequesting || !OwnMarryRing().Item) return;
    // The first shortage ends the attempt: 9 of 10 is refused here, without a request.
    for (size_t i = 0; i < materialInfos.size(); i++)
        if (CountOf(i) < materialInfos[i].requiredCount)
            return OrvaneUIManager::YesPopup(ImproveTexts::MaterialsMissing);
    isRequesting = true;
    service->RequestUpgrade(OwnMarryRing().Item->m_nId,
                            Bound(this, [this](bool isSuccess, const Record&, const ResultCode*) {
                                isRequesting = false;
                                if (isSuccess) OrvaneUIManager::YesPopup(DoneText);
                                // Runs after a failure too. SetRing may already have closed the
                                // window if the new ring has no further upgrade, hence the variant
                                // that checks first.
                                CloseIfNotDestoried();
                            }));
}

// Only the player's ways of closing wait for a pending answer; SetRing and the answer to an
// upgrade close the window directly.
void RingUpgradeUI::OnCloseClicked() {
    if (!isRequesting) Close();
}

bool RingUpgradeUI::OnClickBackBtn() { return !isRequesting && OrvaneUIPopup::OnClickBackBtn(); }

void RingUpgradeUI::Close() {
    OrvaneUIPopup::Close();
    LinkedBagList::Close(listPopup);
}
