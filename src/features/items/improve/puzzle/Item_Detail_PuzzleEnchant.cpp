#include "features/items/improve/puzzle/Item_Detail_PuzzleEnchant.h"

#include "features/items/improve/ItemPickList.h"
#include "features/items/improve/puzzle/Item_Detail_PuzzleInfo.h"
#include "features/items/improve/puzzle/PuzzleService.h"
#include "features/items/improve/puzzle/Sockets.h"
#include "game/Window.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/items/CommonUtilItems.h"
#include "user/items/UserItemData.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(Item_Detail_PuzzleEnchant);
COMPONENT(Item_Detail_PuzzleEnchant_ListUI);

static constexpr int CarefulText = 269617, BelowText = 269618, MadeForText = 269619, PiecesText = 923304;

// List.

void Item_Detail_PuzzleEnchant_ListUI::NameFields(Fields& f) {
    f("slotList", slotList);
    f("enchantButton", enchantButton);
    f("enchantInfoPanelRoot", enchantInfoPanelRoot);
    f("optionTexts", optionTexts);
    f("probabilityTexts", probabilityTexts);
    f("totalProbText", totalProbText);
    f("disableAnimationCheckBox", disableAnimationCheckBox);
}

void Item_Detail_PuzzleEnchant_ListUI::OnWake() {
    slotList->SetTabViews({cText::GetText(PiecesText)});
    slotList->SetEmptyNotificationSetting(true, cText::GetText(RefusalTexts::NothingFits), false, "");
    slotList->SetActiveCloseButton(false);
    slotList->onClickSlot = [this](const auto& slot) { OnClickSlot(slot); };
    enchantButton->Init(this, [this] { OnClickEnchantButton(needWarning); });
    // nothing is selected yet; OnWake may run after SetSelectedPuzzle, which also sets this
    enchantButton->SetBlock(true);
}

void Item_Detail_PuzzleEnchant_ListUI::SetData(const std::vector<std::shared_ptr<ISlotShowableData>>& pieces) {
    slotList->SetShowingSlots(pieces, LeastItemSlots, true);
}

void Item_Detail_PuzzleEnchant_ListUI::ChangeSelection(const std::shared_ptr<ISlotShowableData>& slot, bool value) {
    slotList->ChangeSelection(slot, value);
}

bool Item_Detail_PuzzleEnchant_ListUI::DisableAnimation() const { return disableAnimationCheckBox->IsChecked(); }

static std::string Percent(float value) {
    const bool isWhole = value == static_cast<float>(static_cast<int>(value));
    return (isWhole ? std::to_string(static_cast<int>(value)) : FormatNumber(value, "N2")) + "%";
}

void Item_Detail_PuzzleEnchant_ListUI::SetSelectedPuzzle(const Item& targetItem, const Item& puzzleItem) {
    enchantInfoPanelRoot->SetActive(puzzleItem != nullptr);
    enchantButton->SetBlock(!puzzleItem);
    if (!puzzleItem) return;
    const PuzzleData* group = ItemDataManager::Instance()->PuzzleData.Find(puzzleItem->m_Data->m_PuzzleGroupId);
    const PuzzleProbabilities chances = targetItem->GetPuzzleProbabilities(*puzzleItem->m_Data);
    for (size_t i = 0; i < optionTexts.size(); ++i) {
        optionTexts[i]->SetText(group ? CommonUtil::GetOptionName(group->OptionInfos[i].OptionIndex) : "");
        probabilityTexts[i]->SetText(Percent(chances.OptionProbs[i]));
    }
    needWarning = chances.NeedWarning;
    totalProbText->SetText(Percent(chances.TotalProb));
}

// Page.

void Item_Detail_PuzzleEnchant::NameFields(Fields& f) {
    f("puzzleInfo", puzzleInfo);
    f("slotRoot", slotRoot);
    f("selectedPuzzlePanel", selectedPuzzlePanel);
    f("optionTexts", optionTexts);
}

void Item_Detail_PuzzleEnchant::Init(Item userItem, bool puzzleEnchantEnabled) {
    curUserItem = std::move(userItem);
    puzzleInfo->Init();
    if (!slot) {
        slot = Instantiate(CommonSlotTemplate(), slotRoot);
        slot->Object().SetLocalPosition({});
    }
    if (puzzleEnchantEnabled) return Refresh(0);
    Select(nullptr);
    puzzleInfo->ShowPuzzle(curUserItem);
    if (listUI) listUI->Object().SetActive(false);
}

void Item_Detail_PuzzleEnchant::Release() {
    onceEnchanted.clear();
    if (listUI) listUI->Object().SetActive(false);
}

Ref<Item_Detail_PuzzleEnchant_ListUI> Item_Detail_PuzzleEnchant::ListUI() {
    if (listUI) return listUI;
    const auto from = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI,
                                                                                 "Item_Detail_PuzzleEnchant_ListUI");
    listUI = Instantiate(from, &Object())->Get<Item_Detail_PuzzleEnchant_ListUI>();
    listUI->OnClickSlot = [this](const auto& touched) {
        const auto piece = std::dynamic_pointer_cast<UserItemSlot>(touched);
        if (piece) Select(curSelected && curSelected->ItemData == piece->ItemData ? nullptr : piece);
    };
    listUI->OnClickEnchantButton = [this](bool needWarning) { Enchant(needWarning); };
    return listUI;
}

bool Item_Detail_PuzzleEnchant::IsCandidate(const UserItemData& piece) const {
    if (!piece.m_Data || piece.m_Data->m_eItemType() != ItemType::ITEM_PUZZLE || piece.isLocked() == true) return false;
    const int group = piece.m_Data->m_PuzzleGroupId;
    if (curUserItem->m_PuzzleGroupId() == 0)
        return std::ranges::any_of(ItemDataManager::Instance()->PuzzleData.All(group),
                                   [this](const PuzzleData& row) { return IsPuzzleTypeMatched(*curUserItem, row); });
    const int lowest = std::ranges::min(curUserItem->PuzzleEnchantInfos, {}, &PuzzleEnchantInfo::Level).Level;
    return curUserItem->m_PuzzleGroupId() == group && piece.m_Data->m_nMaxValue > lowest;
}

void Item_Detail_PuzzleEnchant::Refresh(int64_t selectedPuzzleItemNo) {
    puzzleInfo->ShowPuzzle(curUserItem);
    std::vector<std::shared_ptr<ISlotShowableData>> candidates;
    std::shared_ptr<UserItemSlot> chosen;
    for (const Item& item : OwnData().CharItemInfo.UserItemList()) {
        if (!IsCandidate(*item)) continue;
        const auto candidate = std::make_shared<UserItemSlot>(item);
        if (item->m_nNo == selectedPuzzleItemNo) chosen = candidate;
        candidates.push_back(candidate);
    }
    ListUI()->Object().SetActive(true);
    listUI->SetData(candidates);
    curSelected = nullptr;
    Select(chosen);
}

void Item_Detail_PuzzleEnchant::Select(std::shared_ptr<UserItemSlot> newSlot) {
    if (const auto before = std::exchange(curSelected, std::move(newSlot))) listUI->ChangeSelection(before, false);
    if (curSelected) listUI->ChangeSelection(curSelected, true);
    if (listUI) listUI->SetSelectedPuzzle(curUserItem, curSelected ? curSelected->ItemData : nullptr);
    ShowSelected();
}

/// Shows what the piece can add to each socket at its next level.
void Item_Detail_PuzzleEnchant::ShowSelected() {
    selectedPuzzlePanel->SetActive(curSelected != nullptr);
    if (!curSelected) return slot->Init_TempSlot();
    const ItemGameData& piece = *curSelected->ItemData->m_Data;
    slot->Init(&piece);
    const auto levels = ItemDataManager::Instance()->PuzzleData.All(piece.m_PuzzleGroupId);
    for (size_t i = 0; i < optionTexts.size(); ++i) {
        const int level = curUserItem->PuzzleEnchantInfos[i].Level;
        const auto next = std::ranges::find(levels, level + 1, &PuzzleData::PuzzleLevel);
        const bool canRise = level < piece.m_nMaxValue && next != levels.end();
        optionTexts[i]->Object().SetActive(canRise);
        if (!canRise) continue;
        const PuzzleData::OptionInfo& info = next->OptionInfos[i];
        std::string name, range;
        BuffDataManager::Instance()
            ->GetOptionData(info.OptionIndex)
            ->GetOptionStr(info.OptionRandValueMin, info.OptionRandValueMax, name, range);
        optionTexts[i]->SetText(Format("{0} : [F60FF60F]{1}[/c]", name, range));
    }
}

void Item_Detail_PuzzleEnchant::Enchant(bool needWarning) {
    if (!curSelected) return;
    const Item piece = curSelected->ItemData;
    const ItemGameData& kind = *piece->m_Data;
    if (!needWarning || onceEnchanted.contains(kind.m_nId)) return DoPuzzleEnchant(piece);
    const std::string madeFor = FilledText(
        MadeForText, {{ReplacingValueType::ITEM_NAME, kind.m_strName}, {ReplacingValueType::LEVEL, kind.m_nMinValue}});
    const auto agreed = [this, piece, target = curUserItem] {
        if (curUserItem != target) return;
        onceEnchanted.insert(piece->m_Data->m_nId);
        DoPuzzleEnchant(piece);
    };
    OrvaneUIManager::YesNoPopup(Format("[f40]{0}[/f]\n\n{1}\n\n[F00FF00F]{2}[/c]", cText::GetText(CarefulText),
                                       cText::GetText(BelowText), madeFor),
                                Bound(this, agreed), {}, cText::GetText(ButtonTexts::Use));
}

void Item_Detail_PuzzleEnchant::DoPuzzleEnchant(const Item& puzzleItem) {
    const auto before = curUserItem->PuzzleEnchantInfos;
    const auto answered = [this, before, puzzleItem,
                           item = curUserItem](const std::optional<PuzzleEnchantResult>& result) {
        if (!Object().ActiveInScene() || curUserItem != item) return;
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_PUZZLE_ENCHANT_RESULT);
        request->Put("IS_SUCCESS", result.has_value());
        if (result) {
            request->Put("OPTION", SocketOption(*item, result->PuzzleIndex).option);
            request->Put("PREV_OPTION", before[result->PuzzleIndex]);
            request->Put("NEXT_OPTION", item->PuzzleEnchantInfos[result->PuzzleIndex]);
        }
        request->Put("TARGET_ITEM", item);
        request->Put("TARGET_SLOT_POS", puzzleInfo->SlotPos());
        request->Put("PUZZLE_SLOT_POS", slot->Object().Position());
        request->Put("USE_ANIMATION", !listUI->DisableAnimation());
        const auto shown = OrvaneUIManager::OpenUIControl(request);
        if (shown)
            shown->OnClose.Add(this, [this, item, serial = puzzleItem->m_nNo] {
                if (Object().ActiveInScene() && curUserItem == item) Refresh(serial);
            });
    };
    PuzzleService::PuzzleEnchant(puzzleItem, curUserItem).Then(this, answered).Catch(this, [](const Failure& failure) {
        const auto* known = failure.As<CannotUsePuzzleException>();
        if (!known || known->ErrorType == CannotUsePuzzleException::Type::LockedPuzzle)
            OrvaneUIManager::DebugPopup(failure.Message());
    });
}
