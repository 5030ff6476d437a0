/*
 * Collects three materials, previews the result with its price, and asks the server to combine
 * them. Items enter materialItemList through RegistMaterial alone, which redraws the slots, the
 * preview and the list; after the first costume, the list offers only costumes of its grade and
 * the materials that replace any. The compose button starts a chain of questions, from
 * RequestComposeItem through Confirm and AskForTradability to SendItemComposeReq, which skips
 * those that don't apply. The reply updates the account first; then come the effect and the result
 * popup, and the selection is cleared.
 */
#include "features/items/improve/tabs/Item_Compose_MainUI.h"

#include "features/items/EffectWindows.h"
#include "features/items/improve/CommonResultPopup.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/pets/PetGradeData.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/Balance.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/items/UserItemData.h"

COMPONENT(Item_Compose_MainUI);

static constexpr size_t MaterialCount = 3;
// Equal costumes of this grade without a successor get their own refusal, and combining this grade
// takes one more confirmation.
static constexpr int HighestGrade = 5;
static constexpr int HelpText = 263081, OnlyStuffText = 263087, NoNextText = 263085, HighestText = 263086,
                     AskToComposeText = 263084, ComposeText = 263083, AskHighestText = 263710, AskTradeText = 263896;
static constexpr Color32 FilledLine{228, 106, 14, 255}, EmptyLine{179, 155, 105, 255};

namespace {

using Item = std::shared_ptr<UserItemData>;
using Items = std::vector<Item>;

/// Removes the materials that can replace any costume.
Items Costumes(Items items) {
    std::erase_if(items, [](const Item& item) { return item->m_Data->m_bMaterialCostume(); });
    return items;
}
bool AreEqual(const Items& costumes) {
    // True for an empty list and for a single costume, so one costume with two replacing materials
    // counts as three equal ones.
    return std::ranges::all_of(costumes,
                               [&](const Item& item) { return item->m_nItemId() == costumes[0]->m_nItemId(); });
}
bool ShowsEnchant() { return Project::currentType() != ProjectType::Halden_Japan; }

} // namespace

void Item_Compose_MainUI::NameFields(Fields& f) {
    ImproveTab::NameFields(f);
    f("composeGO", composeGO);
    f("composeRandomGO", composeRandomGO);
    f("compseRandomSprite", compseRandomSprite);
    f("materialGOs", materialGOs);
    f("materialLines", materialLines);
    f("materialExtractBtns", materialExtractBtns);
    f("composeCost", composeCost);
    f("textComposeHelp", textComposeHelp);
    f("m_btnCompose", m_btnCompose);
}

void Item_Compose_MainUI::OnWake() {
    m_TargetSlot = AddSlot(composeGO);
    for (const auto& place : materialGOs) materialSlotArr.push_back(AddSlot(place));
    // The button keeps its index rather than an item, because the items move up when one is taken
    // out.
    for (size_t i = 0; i < materialExtractBtns.size(); ++i)
        materialExtractBtns[i]->Init(this, [this, i] {
            if (i < materialItemList.size()) TakeOut(materialItemList[i]);
        });
    m_btnCompose->Init(this, &Item_Compose_MainUI::RequestComposeItem);
}

// Materials.

bool Item_Compose_MainUI::Fits(const UserItemData& item) const {
    if (!item.m_Data || item.isLocked() == true || item.IsEquipped()) return false;
    if (item.IsCostume() && !item.m_Data->EnableCostumeCombine) return false;
    if (item.m_Data->m_bMaterialCostume()) return true;
    // Replacing materials are left out of the comparison, so they neither set nor break the grade;
    // with no costume chosen yet, everything that got this far fits.
    return std::ranges::all_of(Costumes(materialItemList), [&](const Item& chosen) {
        return chosen->m_Data->m_nItemGrade == item.m_Data->m_nItemGrade;
    });
}

void Item_Compose_MainUI::TakeOut(const Item& item) {
    // the second tap would hit the next item, which has moved here
    if (!DoubleTap::IsSecondHalf()) RegistMaterial(item);
}

void Item_Compose_MainUI::RegistMaterial(const Item& item) {
    if (IsLocked()) return;
    const Item touched = item; // copied, since `item` may refer to an entry of this list
    if (std::erase(materialItemList, touched) == 0) {
        if (materialItemList.size() >= MaterialCount) return Notice(RefusalTexts::NoMore);
        // Whether the set works out can be told only with its last item; a refused one is not
        // added.
        if (materialItemList.size() == MaterialCount - 1 && !CanCompleteWith(touched)) return;
        touched->m_bNew = false;
        materialItemList.push_back(touched);
    }
    SetMaterialSlotInfo();
    SetTargetSlotInfo();
    ShowList(true);
}

bool Item_Compose_MainUI::CanCompleteWith(const Item& item) const {
    Items all = materialItemList;
    all.push_back(item);
    const Items costumes = Costumes(all);
    const auto refuse = [](int text, const auto&... values) {
        OrvaneUIManager::YesPopup(Format(cText::GetText(text), values...));
        return false;
    };
    // Three replacing materials leave no costume to derive the result from.
    if (costumes.empty()) return refuse(OnlyStuffText, item->m_Data->m_strName, MaterialCount - 1);
    const ItemGameData& first = *costumes[0]->m_Data;
    // Different costumes need no successor, since their result is random; equal ones need a next
    // item in the series.
    if (!AreEqual(costumes) || first.m_nItemUpgradeId != 0) return true;
    if (first.m_nItemGrade == HighestGrade) return refuse(HighestText, int{first.m_nItemGrade});
    return refuse(NoNextText, first.m_strName, first.m_nItemGrade + 1);
}

void Item_Compose_MainUI::Reset() {
    materialItemList.clear();
    SetMaterialSlotInfo();
    SetTargetSlotInfo();
}

void Item_Compose_MainUI::SetMaterialSlotInfo() {
    // materialLines and materialExtractBtns are read with the same index, so they need an entry
    // for each slot.
    for (size_t i = 0; i < materialSlotArr.size(); ++i) {
        const Item item = i < materialItemList.size() ? materialItemList[i] : nullptr;
        materialSlotArr[i]->Init(item, [this](const Item& touched) { TakeOut(touched); });
        if (item) materialSlotArr[i]->SetEnchant(ShowsEnchant());
        materialLines[i]->SetColor(item ? FilledLine : EmptyLine);
        materialExtractBtns[i]->SetActive(item != nullptr);
    }
}

/// Shows the expected result.
void Item_Compose_MainUI::SetTargetSlotInfo() {
    const Items costumes = Costumes(materialItemList);
    const bool isComplete = materialItemList.size() == MaterialCount && !costumes.empty();
    const bool isRandom = isComplete && !AreEqual(costumes);
    composeRandomGO->SetActive(isRandom);
    m_TargetSlot->SetActive(isComplete);
    textComposeHelp->SetText(isComplete ? "" : cText::GetText(HelpText));
    nCost = 0;
    if (isComplete) {
        const ItemGameData& first = *costumes[0]->m_Data;
        // A random result is previewed by the first costume itself, an equal set by its successor.
        const int next = isRandom || first.m_nItemUpgradeId == 0 ? first.m_nId : first.m_nItemUpgradeId;
        // The preview is a copy of the first costume under that id, made for display alone; the
        // materials stay as they are.
        m_TargetSlot->Init(std::make_shared<UserItemData>(*costumes[0], next));
        if (!isRandom) m_TargetSlot->SetEnchant(ShowsEnchant());
        // One grade above the materials, but capped: 3 gives 4, and 5 stays 5.
        CommonSlot::SetSprite(compseRandomSprite,
                              CommonSlot::GetBackgroundGradeString(std::min(first.m_nItemGrade + 1, HighestGrade)));
        const PetGradeData* prices = PetDataManager::Instance()->GetPetGradeData(first.m_nItemGrade);
        if (prices) nCost = prices->item_costume_combine_elly;
        else OrvaneUIManager::DebugBreakPopup("Cannot find pet grade data");
    }
    composeCost->SetText(FormatNumber(nCost, "n0"));
    m_btnCompose->SetBlock(!isComplete);
}

// Composing.

void Item_Compose_MainUI::RequestComposeItem() {
    // CanPay comes last, because it offers to buy gold when it fails, which makes sense only for a
    // full set.
    if (IsLocked() || materialItemList.size() != MaterialCount || !CanPay(nCost)) return;
    OrvaneUIManager::YesNoPopup(cText::GetText(AskToComposeText), Bound(this, [this] { Confirm(); }), {},
                                cText::GetText(ComposeText), cText::GetText(ButtonTexts::Close));
}

void Item_Compose_MainUI::Confirm() {
    // The selection may have changed while the question was open, so it is counted again.
    if (materialItemList.size() != MaterialCount) return;
    // Index 0 exists, since CanCompleteWith never lets three replacing materials through, and Fits
    // holds the costumes to one grade.
    if (Costumes(materialItemList)[0]->m_Data->m_nItemGrade != HighestGrade) return AskForTradability();
    OrvaneUIManager::YesNoPopup(cText::GetText(AskHighestText), Bound(this, [this] { AskForTradability(); }), {},
                                cText::GetText(ComposeText), cText::GetText(ButtonTexts::Close));
}

void Item_Compose_MainUI::AskForTradability() {
    const auto tradable = std::ranges::count_if(materialItemList, &UserItemData::canTrade,
                                                [](const Item& item) -> const UserItemData& { return *item; });
    // Asks only about a mixed set: with 1 or 2 of 3 tradable the question appears, with 0 or 3 it
    // is skipped.
    if (tradable == 0 || tradable == std::ssize(materialItemList)) return SendItemComposeReq();
    OrvaneUIManager::YesNoPopup(cText::GetText(AskTradeText), Bound(this, [this] { SendItemComposeReq(); }));
}

void Item_Compose_MainUI::SendItemComposeReq() {
    if (materialItemList.size() != MaterialCount) return;
    std::vector<int64_t> serials;
    for (const Item& item : materialItemList) serials.push_back(item->m_nNo);
    const auto made = std::make_shared<Item>(); // set when the reply arrives
    // Captures copies and not the page, so the account is updated for what was sent even if the
    // page was left or the selection has changed.
    const auto composed = [serials, cost = nCost, made](const Record& reply) {
        const auto goods = AccountDataManager::GainGoods(reply->GetGSObject("1"));
        CharacterItemInfo& bag = OwnData().CharItemInfo;
        DeductPrice(PayType::ELLY, cost);
        for (const int64_t serial : serials) bag.RemoveUserItemData(serial);
        // Without goods in the reply, made stays null and no result is shown below.
        if (goods) *made = bag.GetUserItemByTempKey(goods->GetSequence());
        PlaySound(E_SOUND_PLAY_CONDITION::UI_ENCHANT_ANIMATION);
    };
    Ask(Protocol::REQUEST_COSTUME_COMBINE, Keys({{"1", serials}}), composed, [this, made](const RequestGuard::Answer&) {
        if (*made) EffectWindows::CreateUpgradeUI(composeGO, Bound(this, [=, this] { ShowResult(*made); }));
    });
}

void Item_Compose_MainUI::ShowResult(const Item& made) {
    // Three items went in, so no single one is the previous state; the new one fills both places.
    ShowOutcome(E_COMMON_RESULT_TYPE::Item_Compose, made, made);
    // Reset comes first, as the old selection would still restrict the list by grade.
    Reset();
    ShowList(false);
}
