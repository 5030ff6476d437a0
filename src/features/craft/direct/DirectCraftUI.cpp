#include "features/craft/direct/DirectCraftUI.h"

#include "engine/Clock.h"
#include "features/craft/direct/MakeInfoPanel.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/controls/QuantityPickers.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"

#include <set>

COMPONENT(DirectCraftUI);

void DirectCraftUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("craftTime", craftTime);
    f("maxCraftCount", maxCraftCount);
    f("mainTabScroll", mainTabScroll);
    f("subTabScroll", subTabScroll);
    f("itemScroll", itemScroll);
    f("makeInfoPanel", makeInfoPanel);
    f("emptyPage", emptyPage);
    f("emptyText", emptyText);
    f("countPanel", countPanel);
    f("countText", countText);
    f("filterPopup", filterPopup);
    f("higherTierCheck", higherTierCheck);
    f("craftableCheck", craftableCheck);
    f("numberPadPopup", numberPadPopup);
    f("numberPadUI", numberPadUI);
    f("craftingProgressPopup", craftingProgressPopup);
    f("slotPos", slotPos);
    f("progressName", progressName);
    f("progressText", progressText);
    f("progressBar", progressBar);
    f.Action("OnClickClose", &DirectCraftUI::OnClickClose);
    f.Action("Minus", &DirectCraftUI::Minus);
    f.Action("Plus", &DirectCraftUI::Plus);
    f.Action("OnClickCount", &DirectCraftUI::OnClickCount);
    f.Action("OnClickFilter", &DirectCraftUI::OnClickFilter);
    f.Action("OnCloseFilterPopup", &DirectCraftUI::OnCloseFilterPopup);
    f.Action("OnClickCancelCrafting", &DirectCraftUI::OnClickCancelCrafting);
}

void DirectCraftUI::OnWake() {
    mainTabs = mainTabScroll->ToHelper<DirectCraftUITabButton, CraftTab>();
    subTabs = subTabScroll->ToHelper<DirectCraftUITabButton, CraftTab>();
    itemScroll->SetColumnLimit(2);
    items = itemScroll->ToHelper<DirectCraftUIItemButton, CraftItem>();
    progressSlot = Instantiate(CommonSlotTemplate(), slotPos);
    progressSlot->Object().SetLocalPosition({});
    makeInfoPanel->OnCraft.Add(this, [this] { OnClickCraft(); });
    BackKeyCloses::AddTo(*filterPopup, [this] { OnCloseFilterPopup(); });
    BackKeyCloses::AddTo(*craftingProgressPopup, [this] { OnClickCancelCrafting(); });
    numberPadUI->Init([this](NumberPadUI::Event event, const std::any& value) {
        numberPadPopup->SetActive(false);
        if (event == NumberPadUI::Event::Ok) SetCount(std::any_cast<int>(value));
    });
}

void DirectCraftUI::SetScreen(const OpenRequest& data) {
    const auto* request = dynamic_cast<const CreateData*>(data.get());
    const int target = request ? request->Get<int>("TARGET_MAKE_DATA_ID") : 0;
    filterOption = {};
    for (const auto& popup : {filterPopup, numberPadPopup, craftingProgressPopup}) popup->SetActive(false);
    SetShowingMakeInfo(nullptr);
    MakeService::GetMakeInfosByNPC(0)
        .Then(this,
              [this, target](const std::vector<MakeInfo>& infos) {
                  OnLoadMakeInfos(infos);
                  const auto wanted =
                      std::ranges::find(makeInfoList, target, [](auto& each) { return each.Data->make_id; });
                  if (wanted == makeInfoList.end()) return;
                  SelectTabs(wanted->Data->tab, wanted->Data->tab2);
                  SetShowingMakeInfo(wanted->Data);
                  Draw(false);
              })
        .Catch(this, [this](const Failure& failure) {
            Debugs::LogErrorFormat("제작 횟수 정보를 가져오는데 실패하였습니다. Exception : {0}", failure.Message());
            Close();
        });
}

void DirectCraftUI::OnLoadMakeInfos(const std::vector<MakeInfo>& infos) {
    if (infos.empty()) throw AbsentError("there is no recipe for crafting without an NPC");
    makeInfoList = infos;
    std::ranges::sort(makeInfoList, {}, [](const MakeInfo& each) { return each.Data->make_id; });
    questNotices = MakeService::WantedByQuests();
    const int first = std::ranges::min(makeInfoList, {}, [](const MakeInfo& each) { return each.Data->tab; }).Data->tab;
    SelectTabs(first, SubTabsOf(first).front());
}

// Recipes that quests ask for.

bool DirectCraftUI::IsAskedFor(const std::function<bool(const MakeData&)>& which) const {
    return std::ranges::any_of(questNotices, [&](const MakeService::QuestWish& notice) {
        return !notice.IsFulfilled() && std::ranges::count(makeInfoList, notice.recipe, &MakeInfo::Data) > 0 &&
               which(*notice.recipe);
    });
}

// Tabs and list.

std::vector<int> DirectCraftUI::SubTabsOf(int mainTab) const {
    std::set<int> found;
    for (const MakeInfo& info : makeInfoList)
        if (info.Data->tab == mainTab) found.insert(info.Data->tab2);
    return {found.begin(), found.end()};
}

void DirectCraftUI::SelectTabs(int mainTab, int subTab) {
    curSelectedMainTab = mainTab;
    curSelectedSubTab = subTab;
    SetShowingMakeInfo(nullptr);
    UpdateItemList();
    Draw(true);
}

bool DirectCraftUI::Passes(const MakeData& recipe, const FilterOption& filter) {
    const UserCharacterData& own = OwnData();
    if (filter.showCraftable &&
        (!MakeService::CheckMaterial(recipe) || own.Gold() < recipe.consume_gold || own.Level() < recipe.level_limit ||
         (recipe.eTimeType() == eMakeTimeType::EVT_DATE && !recipe.RemainPeriod())))
        return false;
    if (!filter.showHigherTier || MakeService::ProductOf(recipe).Kind() != E_GIFT_TYPE::ITEM) return true;
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(recipe.object_id);
    if (!item || (!item->IsEquipment() && !item->IsWeapon())) return true;
    const auto worn = own.CharItemInfo.GetUserItem(item->m_eItemPos);
    return !worn || !worn->m_Data->Tier || !item->Tier || item->Tier->Key >= worn->m_Data->Tier->Key;
}

void DirectCraftUI::UpdateItemList() {
    curShowingMakeInfoList = makeInfoList;
    std::erase_if(curShowingMakeInfoList, [this](const MakeInfo& info) {
        return info.Data->tab != curSelectedMainTab || info.Data->tab2 != curSelectedSubTab ||
               !Passes(*info.Data, filterOption);
    });
}

void DirectCraftUI::Draw(bool fromTheTop) {
    const auto touch = [this](std::function<void()> work) {
        return Bound(this, [this, work = std::move(work)] {
            if (!IsLocked()) work();
        });
    };
    std::set<int> mains;
    for (const MakeInfo& info : makeInfoList) mains.insert(info.Data->tab);
    std::vector<CraftTab> tabs;
    for (const int tab : mains)
        tabs.push_back({tab, tab == curSelectedMainTab, IsAskedFor([=](auto& recipe) { return recipe.tab == tab; }),
                        touch([this, tab] {
                            if (tab != curSelectedMainTab) SelectTabs(tab, SubTabsOf(tab).front());
                        })});
    mainTabs->SetData(std::exchange(tabs, {}), false);
    for (const int tab : SubTabsOf(curSelectedMainTab))
        tabs.push_back({tab, tab == curSelectedSubTab, IsAskedFor([this, tab](auto& recipe) {
                            return recipe.tab == curSelectedMainTab && recipe.tab2 == tab;
                        }),
                        touch([this, tab] {
                            if (tab != curSelectedSubTab) SelectTabs(curSelectedMainTab, tab);
                        })});
    subTabs->SetData(std::move(tabs), fromTheTop);

    const auto isWanted = [this](const MakeData* recipe) {
        return IsAskedFor([=](auto& asked) { return &asked == recipe; });
    };
    std::vector<CraftItem> recipes;
    for (const MakeInfo& info : curShowingMakeInfoList)
        recipes.push_back({info, info.Data == curShowing, isWanted(info.Data), touch([this, recipe = info.Data] {
                               SetShowingMakeInfo(recipe);
                               Draw(false);
                           })});
    emptyText->SetActive(recipes.empty());
    items->SetData(std::move(recipes), fromTheTop);
    makeInfoPanel->SetActiveQuestNoticeMark(curShowing && isWanted(curShowing));
}

const MakeInfo* DirectCraftUI::Showing() const {
    const auto found = std::ranges::find(curShowingMakeInfoList, curShowing, &MakeInfo::Data);
    return found == curShowingMakeInfoList.end() ? nullptr : &*found;
}

void DirectCraftUI::SetShowingMakeInfo(const MakeData* recipe) {
    curShowing = recipe;
    if (!Showing()) curShowing = nullptr;
    makeInfoPanel->Object().SetActive(curShowing != nullptr);
    emptyPage->SetActive(!curShowing);
    if (!curShowing) return;
    countPanel->SetActive(std::ranges::none_of(curShowing->materialInfos, &MakeData::MaterialInfo::IsGroup));
    SetCount(1);
}

// Number to craft.

int DirectCraftUI::CalcMaxCount() const {
    const MakeInfo* info = Showing();
    if (!info || info->Data->limit_count < 1) return maxCraftCount;
    return std::max(1, info->Data->limit_count - info->MakeCount);
}

void DirectCraftUI::SetCount(int count) {
    const MakeInfo* info = Showing();
    if (!info || IsLocked()) return;
    countToCraft = std::clamp(count, 1, CalcMaxCount());
    makeInfoPanel->SetData(*info, countToCraft);
    countText->SetText(std::to_string(countToCraft));
}

void DirectCraftUI::OnClickCount() {
    numberPadPopup->SetActive(true);
    numberPadUI->Show(countToCraft, 1, CalcMaxCount());
}

// Filter.

void DirectCraftUI::OnClickFilter() {
    if (IsLocked()) return;
    filterPopup->SetActive(true);
    higherTierCheck->Init(filterOption.showHigherTier);
    craftableCheck->Init(filterOption.showCraftable);
}

void DirectCraftUI::OnCloseFilterPopup() {
    filterPopup->SetActive(false);
    filterOption = {.showCraftable = craftableCheck->IsChecked(), .showHigherTier = higherTierCheck->IsChecked()};
    UpdateItemList();
    if (!Showing()) SetShowingMakeInfo(nullptr);
    Draw(true);
}

// Crafting.

void DirectCraftUI::OnClickCraft() {
    using enum CanCraftResult;
    if (IsLocked() || !curShowing) return;
    const CanCraftResult result = makeInfoPanel->CanCraft(countToCraft);
    if (result != Success)
        return OrvaneUIManager::YesPopup(result == CountLimit ? 260328 : result == DateOver ? 269665 : 269666);
    OrvaneUIManager::YesNoPopup(cText::GetText(ImproveTexts::MakeIt),
                                Bound(this, [this, asked = curShowing, count = countToCraft] {
                                    if (asked == curShowing && !IsLocked() && !run) RequestMakeItem(count);
                                }));
}

void DirectCraftUI::RequestMakeItem(int count) {
    if (count > 1) return StartRun(count);
    RequestCraft([recipe = curShowing](bool isMade) {
        if (isMade) MakeService::TellOfProduct(*recipe);
    });
}

void DirectCraftUI::RequestCraft(std::function<void(bool isMade)> listener) {
    const auto answered = [this, recipe = curShowing, listener](const RequestGuard::Answer& answer) {
        if (answer) {
            std::ranges::find(makeInfoList, recipe, &MakeInfo::Data)->MakeCount++;
            UpdateItemList();
            SetShowingMakeInfo(recipe);
            Draw(false);
        }
        listener(static_cast<bool>(answer));
    };
    MakeService::Make(guard, *curShowing, makeInfoPanel->Materials(), answered);
}

void DirectCraftUI::StartRun(int count) {
    run = Run{curShowing, count};
    craftingProgressPopup->SetActive(true);
    progressSlot->Init(std::optional(MakeService::ProductOf(*curShowing)));
    progressName->SetText(CommonUtil::GetGiftDataToName(MakeService::ProductOf(*curShowing)));
    ShowProgress(0);
}

void DirectCraftUI::ShowProgress(float progress) {
    constexpr int makingText = 264187;
    progressText->SetText(Format(cText::GetText(makingText), run->targetCount, run->craftedCount + 1));
    progressBar->SetValue(progress);
}

void DirectCraftUI::OnFrame() {
    if (!run || run->isSent) return;
    run->elapsedTime += Clock::DeltaTime();
    ShowProgress(std::min(1.f, run->elapsedTime / craftTime));
    if (run->elapsedTime < craftTime) return;
    if (!curShowing || makeInfoPanel->CanCraft(1) != CanCraftResult::Success) return StopContinousCrafting();
    run->isSent = true;
    const NonBlockingRequests nonBlocking; // so that the player can still cancel
    RequestCraft([this](bool isMade) {
        if (!run) return;
        run->craftedCount += isMade;
        run->elapsedTime = 0;
        run->isSent = false;
        if (!isMade || run->craftedCount == run->targetCount) StopContinousCrafting();
    });
}

void DirectCraftUI::StopContinousCrafting() {
    constexpr int madeText = 264188;
    if (!run) return;
    const Run ended = *std::exchange(run, std::nullopt);
    craftingProgressPopup->SetActive(false);
    OrvaneUIManager::YesPopup(Format(cText::GetText(madeText),
                                     CommonUtil::GetGiftDataToName(MakeService::ProductOf(*ended.recipe)),
                                     ended.craftedCount));
}

void DirectCraftUI::OnClickCancelCrafting() {
    if (run && run->isSent) run->targetCount = run->craftedCount + 1; // the current request can't be cancelled
    else StopContinousCrafting();
}

void DirectCraftUI::OnClickClose() {
    if (!IsLocked()) Close();
}

void DirectCraftUI::Close() {
    StopContinousCrafting();
    OrvaneUIPopup::Close();
}

bool DirectCraftUI::OnClickBackBtn() {
    if (IsLocked()) return false;
    Close();
    return true;
}
