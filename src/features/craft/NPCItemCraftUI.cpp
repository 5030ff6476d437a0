#include "features/craft/NPCItemCraftUI.h"

#include "engine/Clock.h"
#include "features/items/improve/materials/MaterialSlots.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/Balance.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"
#include "user/slots/lists/SlotGrid.h"

#include <cmath>

COMPONENT(ItemCraftSlot);
COMPONENT(NPCItemCraftUI);

using MakeService::ProductOf;

namespace {

enum TAB_MENU { ETC = 9, PETEQUIP = 10 };

/// Indexed by the tab of a recipe.
constexpr int tabNameIDs[] = {260134, 260056, 261106, 261062, 261063, 260109, 261041, 261107,
                              261102, 261089, 262594, 263513, 263515, 263516, 263517, 263518,
                              263519, 263553, 261183, 261184, 261185, 261186, 261187};

std::string LevelText(int id, int level) { return FilledText(id, {{ReplacingValueType::LEVEL, level}}); }

bool IsAskedFor(const MakeData& recipe) {
    return std::ranges::any_of(MakeService::WantedByQuests(), [&](const MakeService::QuestWish& wish) {
        return wish.recipe->quest_complete_id == recipe.quest_complete_id && wish.recipe->npc_id == recipe.npc_id;
    });
}

/// Puts pet equipment before the tab "Other".
int RankOfTab(int tab) { return tab == PETEQUIP ? ETC : tab == ETC ? PETEQUIP : tab; }

} // namespace

// A row.

void ItemCraftSlot::NameFields(Fields& f) {
    f("makeItemGO", makeItemGO);
    f("Block", Block);
    f("Select", Select);
    f("QuestIcon", QuestIcon);
    f("EndTimeIcon", EndTimeIcon);
    f("Name", Name);
    f("LimitLevel", LimitLevel);
    f("PossibleMessage", PossibleMessage);
    f("LimitCount", LimitCount);
    f("EndTime", EndTime);
    f("blockTMesh", blockTMesh);
    f.Action("OnTouch", &ItemCraftSlot::OnTouch);
}

E_MAKABLE_STATUS ItemCraftSlot::CheckCraftable(const MakeInfo& info) {
    using enum E_MAKABLE_STATUS;
    const bool hasMaterials = MakeService::CheckMaterial(*info.Data),
               hasLevel = OwnData().Level() >= info.Data->level_limit;
    if (!hasMaterials) return hasLevel ? MATERIAL_LIMIT : IMPOSSIBLE;
    if (!hasLevel) return LEVEL_LIMIT;
    return info.Data->limit_count >= 1 && info.MakeCount >= info.Data->limit_count ? COUNT_LIMIT : POSSIBLE;
}

void ItemCraftSlot::SetData(const ItemCraftSlotData& newData) {
    SlotData = newData;
    const MakeData& recipe = *SlotData.Info.Data;
    SlotIn(commonSlot, makeItemGO).Init(std::optional(ProductOf(recipe)));
    commonSlot->FitTo(50);
    Name->SetText(CommonUtil::GetGiftDataToNameAndCount(ProductOf(recipe)));
    LimitLevel->SetText(recipe.level_limit ? LevelText(ValueTexts::FromLevel, recipe.level_limit) : "");
    Select->SetActive(SlotData.IsSelected);
    MakableRefresh();

    LimitCount->Object().SetActive(recipe.limit_count != 0);
    LimitCount->SetText(Format("{0} [f00ff00f]{1}[/c]{2}", cText::GetText(ButtonTexts::Craft),
                               recipe.limit_count - SlotData.Info.MakeCount, cText::GetText(ThingTexts::Times)));
    const std::string remaining = RemainPeriod();
    EndTime->SetText(remaining);
    EndTime->Object().SetActive(!remaining.empty());
    EndTimeIcon->SetActive(!remaining.empty());
    QuestIcon->Object().SetActive(IsAskedFor(recipe));
}

void ItemCraftSlot::MakableRefresh() {
    constexpr int needsLevelText = 262738;
    const E_MAKABLE_STATUS status = CheckCraftable(SlotData.Info);
    static constexpr struct {
        int message;
        bool namesLevel;
    } looks[] = {{262736, false}, {262737, true}, {262739, false}, {262740, true}, {263478, false}};
    const auto& look = looks[static_cast<int>(status)];
    PossibleMessage->SetText(cText::GetText(look.message));
    Block->SetActive(status != E_MAKABLE_STATUS::POSSIBLE);
    blockTMesh->SetText(look.namesLevel ? LevelText(needsLevelText, SlotData.Info.Data->level_limit) : "");
    LimitLevel->Object().SetActive(!look.namesLevel); // blockTMesh shows the level instead
}

std::string ItemCraftSlot::RemainPeriod() const {
    constexpr int forText = 261992, moreText = 260037;
    const auto left = MakeService::TimeLeft(*SlotData.Info.Data);
    if (!left || !SlotData.Info.Data->RemainPeriod()) return "";
    return Format("{0} {1} {2}", cText::GetText(forText), TimeWords::Lasting(*left), cText::GetText(moreText));
}

void ItemCraftSlot::OnFrame() {
    constexpr float sweep = 0.5f; // seconds to fade in or out
    const float phase = std::fmod(Clock::Time(), 2 * sweep) / sweep;
    if (QuestIcon->Object().ActiveSelf()) QuestIcon->SetAlpha(phase < 1 ? phase : 2 - phase);
    if (EndTime->Object().ActiveSelf()) EndTime->SetText(RemainPeriod());
}

void ItemCraftSlot::OnTouch() {
    const ItemCraftSlotData touched = SlotData; // copied, since the callback makes the list reuse this row
    touched.onTouch(*touched.Info.Data);
}

void ItemCraftSlot::OnDestroy() { ReleaseSlot(commonSlot); }

// Window.

void NPCItemCraftUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("tabMenu", tabMenu);
    f("slotWrapContent", slotWrapContent);
    f("targetItemSlotGO", targetItemSlotGO);
    f("targetInfo", targetInfo);
    f("mileageInfo", mileageInfo);
    f("textMsg", textMsg);
    f("targetItemName", targetItemName);
    f("targetItemDescripts", targetItemDescripts);
    f("craftElly", craftElly);
    f("craftMileage", craftMileage);
    f("materials", materials);
    f("craftButton", craftButton);
    f.Action("OnClickClose", &NPCItemCraftUI::OnClickClose);
}

void NPCItemCraftUI::OnWake() {
    targetItemSlot = Instantiate(CommonSlotTemplate(), targetItemSlotGO);
    targetItemSlot->Object().SetLocalPosition({});
    list = slotWrapContent->ToHelper<ItemCraftSlot, ItemCraftSlotData>();
    craftButton->Init(this, &NPCItemCraftUI::OnCraftButtonClicked);
    materials->OnPick.Add(this, [this] { UpdateCraftButtonActivation(); });
    tabMenu->OnChange.Add(this, [this](auto) { OnTabChanged(); });
    const auto account = AccountDataManager::Instance();
    Follow(this, [=, this] { return std::tuple(OwnBagState(), OwnData().Level(), account->Mileage(), HasEnded()); },
           [this] {
               DropEnded();
               ShowRecipes(false);
               ShowMileage();
               UpdateCraftButtonActivation();
           });
}

void NPCItemCraftUI::SetScreen(const OpenRequest&) {
    makeInfos.clear();
    tabs.clear();
    SetTarget(nullptr);
    ShowRecipes(true);
    MakeService::GetMakeInfosByNPC(NpcNo)
        .Then(this, [this](const std::vector<MakeInfo>& infos) { OnLoadMakeInfos(infos); })
        .Catch(this, [this](const Failure&) {
            OrvaneUIManager::DebugPopup("제작 횟수 정보를 가져오는데 실패하였습니다.");
            Close();
        });
}

void NPCItemCraftUI::OnLoadMakeInfos(const std::vector<MakeInfo>& infos) {
    constexpr size_t max_tab_count = 5;
    makeInfos = infos;
    for (const MakeInfo& info : makeInfos)
        if (info.Data->tab < std::ssize(tabNameIDs) && !std::ranges::count(tabs, info.Data->tab))
            tabs.push_back(info.Data->tab);
    if (tabs.empty()) tabs.push_back(ETC);
    std::ranges::sort(tabs, {}, RankOfTab);
    tabs.resize(std::min(tabs.size(), max_tab_count));
    tabMenu->SetDynamicTab(static_cast<int>(tabs.size()), 460, 2, false);
    for (size_t i = 0; i < tabs.size(); ++i) tabMenu->SetText(static_cast<int>(i), tabNameIDs[tabs[i]]);
    preIndex = 0;
    tabMenu->SetSelectedIndex(0);
    ShowRecipes(true);
}

void NPCItemCraftUI::OnTabChanged() {
    const int chosen = tabMenu->SelectedIndex();
    if (chosen == preIndex) return;
    if (IsLocked()) return tabMenu->SetSelectedIndex(preIndex);
    preIndex = chosen;
    SetTarget(nullptr);
    ShowRecipes(true);
}

static bool HasRunOut(const MakeInfo& info) { return MakeService::IsOver(*info.Data); }
bool NPCItemCraftUI::HasEnded() const { return std::ranges::any_of(makeInfos, HasRunOut); }

/// Removes event recipes that have expired while the window is open.
void NPCItemCraftUI::DropEnded() {
    std::erase_if(makeInfos, HasRunOut);
    if (targetItem && !Target()) SetTarget(nullptr);
}

void NPCItemCraftUI::ShowRecipes(bool fromTheTop) {
    std::vector<ItemCraftSlotData> lines;
    const auto touched = [this](const MakeData& recipe) {
        // the second tap would close the details that the first one opened
        if (IsLocked() || DoubleTap::IsSecondHalf()) return;
        SetTarget(targetItem == &recipe ? nullptr : &recipe);
        ShowRecipes(false);
    };
    for (const MakeInfo& info : makeInfos)
        if (static_cast<size_t>(preIndex) < tabs.size() && info.Data->tab == tabs[preIndex])
            lines.push_back({info, info.Data == targetItem, Bound(this, touched)});
    list->SetData(std::move(lines), fromTheTop);
}

// Selected recipe.

MakeInfo* NPCItemCraftUI::Target() {
    const auto found = std::ranges::find(makeInfos, targetItem, &MakeInfo::Data);
    return found == makeInfos.end() ? nullptr : &*found;
}

void NPCItemCraftUI::SetTarget(const MakeData* recipe) {
    targetItem = recipe;
    targetInfo->SetActive(recipe != nullptr);
    textMsg->SetActive(!recipe);
    materials->Show(recipe ? recipe->materialInfos : MaterialSlots::Materials());
    craftElly->SetText(FormatNumber(recipe ? recipe->consume_gold : 0, "n0"));
    mileageInfo->SetActive(recipe && recipe->consume_mileage != 0);
    UpdateCraftButtonActivation();
    if (!recipe) return;
    ShowMileage();
    targetItemSlot->Init(std::optional(ProductOf(*recipe)));
    targetItemName->SetText(CommonUtil::GetGiftDataToNameAndCount(ProductOf(*recipe)));
    targetItemDescripts->SetText(Describe(*recipe));
}

void NPCItemCraftUI::ShowMileage() {
    if (!targetItem) return;
    const int owned = AccountDataManager::Instance()->Mileage(), price = targetItem->consume_mileage;
    craftMileage->SetText(Format("{0}{1}[/c]/{2}", owned < price ? "[F00FF00F]" : "[FFFFFFFF]", owned, price));
}

std::string NPCItemCraftUI::Describe(const MakeData& recipe) const {
    constexpr int itemLevelText = 262790, attackText = 262791, defenceText = 263693, kindText = 262792,
                  dyeableText = 262745, notDyeableText = 262746;
    using enum E_GIFT_TYPE;
    switch (ProductOf(recipe).Kind()) {
    case HP_POTION: return LevelText(262741, recipe.level_limit);
    case DIA: return LevelText(262742, recipe.level_limit);
    case BLUE_DIA: return FilledText(263244, {{ReplacingValueType::BLU_DIA, recipe.level_limit}});
    case GOLD: return LevelText(262743, recipe.level_limit);
    case BUDDY_POINT: return LevelText(262744, recipe.level_limit);
    case ITEM:
    case COSTUME: break;
    default: return ""; // the name says everything
    }
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(recipe.object_id);
    if (!item) return "";
    std::string text;
    if (item->IsEquipment()) {
        const auto worn = OwnData().CharItemInfo.GetUserItem(item->m_eItemPos);
        const int value = item->IsWeapon() || !worn ? item->m_nAverValue : item->m_nMinValue;
        const int change = value - (worn ? worn->m_nAverageDamageOrDefence() : 0);
        text = LevelText(itemLevelText, item->m_nLevel) +
               FilledText(item->IsWeapon() ? attackText : defenceText, {{ReplacingValueType::VALUE, value}});
        if (item->m_eItemBaseType != ItemBaseType::PET_EQUIP_ITEM) text += MakeService::ChangeText(change);
        text += "\n";
    }
    text += FilledText(
        kindText, {{ReplacingValueType::TYPE_NAME, item->m_strTypeName}, {ReplacingValueType::LEVEL, item->m_nLevel}});
    if (item->IsCostume())
        text += "\n" + cText::GetText(item->m_bAvailableDyingCostume() ? dyeableText : notDyeableText);
    return text;
}

void NPCItemCraftUI::UpdateCraftButtonActivation() {
    const bool canMake = targetItem && OwnData().Level() >= targetItem->level_limit && materials->Gather().result;
    craftButton->SetBlockDisplay(!canMake);
}

// Crafting.

void NPCItemCraftUI::OnCraftButtonClicked() {
    constexpr int pickFirstText = 261532, limitReachedText = 260328, levelTooLowText = 263703;
    if (IsLocked()) return;
    const MakeInfo* info = Target();
    if (!info) return OrvaneUIManager::YesPopup(pickFirstText);
    const MakeData& recipe = *info->Data;
    if (recipe.limit_count >= 1 && info->MakeCount >= recipe.limit_count)
        return OrvaneUIManager::YesPopup(limitReachedText);
    if (AccountDataManager::Instance()->Mileage() < recipe.consume_mileage) {
        OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_ELLY_MILEAGE);
        return;
    }
    if (!HasEnough(PayType::ELLY, recipe.consume_gold)) return;
    if (recipe.level_limit >= 1 && OwnData().Level() < recipe.level_limit)
        return OrvaneUIManager::YesPopup(levelTooLowText);
    OrvaneUIManager::YesNoPopup(cText::GetText(ImproveTexts::MakeIt), Bound(this, [this, asked = targetItem] {
                                    if (targetItem == asked) MakeItem();
                                }));
}

void NPCItemCraftUI::MakeItem() {
    const MakeData& recipe = *targetItem;
    MakeService::Make(guard, recipe, materials->Gather(), [this, &recipe](const RequestGuard::Answer& answer) {
        if (!answer) return;
        if (MakeInfo* info = Target()) info->MakeCount++;
        SetTarget(targetItem);
        ShowRecipes(false);
        MakeService::TellOfProduct(recipe);
    });
}

void NPCItemCraftUI::Close() {
    DescribedUI::Instance()->Hide();
    materials->ClosePicking();
    OrvaneUIWindow::Close();
}

void NPCItemCraftUI::OnClickClose() {
    if (!IsLocked()) Close();
}

bool NPCItemCraftUI::OnClickBackBtn() {
    if (IsLocked()) return false;
    Close();
    return true;
}
