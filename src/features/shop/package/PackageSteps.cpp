/*
 * Runs the packages whose goods are collected step by step: by day, by level and by chapter.
 * PackageSteps does the shared work of buying, crediting, collecting and drawing, and asks the
 * concrete tab for its product, ownership and steps. Repaint calls Steps, which computes each
 * button from the account's progress, and gives the result to the slots of the scroll list. A tap
 * on a ready slot runs onReceive, which leads to Collect: it asks the server, advances the
 * progress and repaints. New days arrive separately through ResetPackageData, even with no shop
 * open.
 */
#include "features/shop/package/PackageSteps.h"

#include "features/shop/ShopCommands.h"
#include "features/shop/cash/CashShopGoodsTemplate.h"
#include "game/Window.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/shops/CashPaymentGoodsDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/badges/InducingObject.h"

COMPONENT(PackageShopSlotTemplate);
COMPONENT(PackageShop_Daily);
COMPONENT(PackageShop_Level);
COMPONENT(PackageShop_Quest);

using namespace TextLocalizerExtensions;
using PackageType = CashShopData::PackageType;

static constexpr int AtOnceText = 262486, CollectedText = 262488;

// A step.

void PackageShopSlotTemplate::NameFields(Fields& f) {
    f("goodsName2", goodsName2);
    f("isFreeText", isFreeText);
    f("gifts", gifts);
    f("buyButton2", buyButton2);
    f("arrowObject", arrowObject);
    f.Action("Receive", &PackageShopSlotTemplate::Receive);
}

void PackageShopSlotTemplate::SetData(const PackageSlotData& data) {
    constexpr int paidText = 269654;
    slotData = data;
    goodsName2->SetText(data.description);
    gifts->Show(data.goods);
    std::string diamonds;
    for (const GiftData& each : data.goods) {
        if (each.Kind() == E_GIFT_TYPE::DIA) diamonds = cText::GetText(PurchaseTexts::FreeDiamonds);
        if (each.Kind() == E_GIFT_TYPE::REAL_CASH) diamonds = cText::GetText(paidText);
    }
    isFreeText->SetText(diamonds);
    buyButton2->Show(data.receiveType);
    arrowObject->SetActive(data.needArrow);
}

void PackageShopSlotTemplate::Receive() {
    // Calls a copy, because the callback can lead to a repaint, and SetData would replace
    // slotData.onReceive while it is still running.
    const auto receive = slotData.onReceive;
    if (slotData.receiveType == ClaimButton::Ready) receive();
}

// Tab.

static int Chapter();

void PackageSteps::NameFields(Fields& f) {
    f("titleTMesh", titleTMesh);
    f("descTMesh", descTMesh);
    f("syncPurchaseTMesh", syncPurchaseTMesh);
    f("buyBtn", buyBtn);
    f("syncPurchaseButton", syncPurchaseButton);
    f("scroll", scroll);
    f.Action("OnClickBuyBtn", &PackageSteps::OnClickBuyBtn);
    f.Action("OnClickSyncPurchaseBtn", &PackageSteps::OnClickSyncPurchaseBtn);
}

static const CashShopData* FirstOf(ShopTabType tab) {
    for (const CashShopData& row : CashShopDataManager::Instance()->GetCashShopDataList(static_cast<int>(tab)))
        return &row;
    return nullptr;
}

const CashShopData* PackageSteps::Product() const {
    const Kind kind = Type();
    // A product of 0 means that the tab sells its first row, as the daily tab does; otherwise the
    // number is looked up in the cash shop table.
    return kind.product ? CashShopDataManager::Instance()->GetCashShopData(kind.product) : FirstOf(kind.tab);
}

void PackageSteps::Build() {
    slots = scroll->ToHelper<PackageShopSlotTemplate, PackageSlotData>();
    if (const CashShopData* shown = FirstOf(Type().tab)) {
        titleTMesh->SetText(cText::GetText(shown->desc_id));
        ShowPrice(*buyBtn, *shown);
    }
    // These values can change while the tab is open without a tap in it. Collect and Checkout
    // cause a repaint themselves, so other progress is not followed. If Steps comes to read
    // another value that changes from outside, add it here.
    Follow(this, [account = AccountDataManager::Instance()] {
        return std::tuple(OwnData().Level(), Chapter(), account->dailyGoodsCount, account->canRecieveDailyGoods);
    }, &PackageSteps::Repaint);
}

void PackageSteps::TurnOn() {
    // Comes first, since Repaint fills the list whose length is measured below.
    PackageShopContents::TurnOn();
    Kit2dUIScrollableArea& area = *scroll->scrollableArea;
    const float hidden = area.ContentLength() - area.VisibleAreaLength();
    // The value is a share of the hidden length. With step 6, a distance of 200, contents of 3000
    // and a visible area of 1000, it is 6 * 200 / 2000 = 0.6; late steps are capped at 1. The
    // check also avoids dividing by zero.
    if (hidden > 0) area.SetValue(std::min(static_cast<float>(FirstShown()) * scroll->distance.x / hidden, 1.f));
}

void PackageSteps::Repaint() {
    const CashShopData* product = Product();
    // Without a product the state counts as purchasable, so neither button is shown. The credit
    // button therefore implies a product, which OnClickSyncPurchaseBtn relies on when it
    // dereferences Product().
    const auto state =
        product ? PurchaseManager::Instance()->GetProductPurchaseState(*product) : ProductPurchaseState::Purchasable;
    const bool canBuy = state == ProductPurchaseState::Purchasable;
    buyBtn->Object().SetActive(product && canBuy);
    buyBtn->SetBlock(IsOwned());
    syncPurchaseButton->Object().SetActive(!canBuy);
    syncPurchaseTMesh->SetText(PurchaseManagerHelper::GetcText(state));
    const CashShopData* shown = FirstOf(Type().tab);
    descTMesh->SetText(state == ProductPurchaseState::NeedSyncPurchase ? cText::GetText(CashShopTexts::NotCredited)
                       : shown                                         ? cText::GetText(shown->goods_explain_id)
                                                                       : "");
    auto steps = Steps();
    // The last step has no next one to point to; back() is undefined on an empty list.
    if (!steps.empty()) steps.back().needArrow = false;
    slots->SetData(std::move(steps), false);
}

void PackageSteps::OnClickBuyBtn() {
    const CashShopData* product = Product();
    if (IsBlocked() || IsOwned() || !product || !Checkout::IsOpen()) return;
    OrvaneUIManager::YesNoPopup(cText::GetText(Type().question),
                                Bound(this, [this, product] { checkout.Buy(*product); }));
}

/// Also works for a package that the player owns, since the store may still need to be told that it was granted.
void PackageSteps::OnClickSyncPurchaseBtn() {
    if (!IsBlocked()) checkout.Credit(*Product());
}

// toAccount records the collected step. Callers do not wrap it in Bound, so it must use only
// account data and not the tab.
void PackageSteps::Collect(const Protocol* command, int step, std::function<void()> toAccount,
                           const std::string& message) {
    if (IsBlocked()) return;
    // Refuses further taps, changes of tab and closing until the answer arrives.
    SetBlock(true);
    const auto collected = [toAccount](const Record&) {
        toAccount();
        InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    };
    guard.Ask(command, Keys({{"1", step}}), collected, [this, message](const RequestGuard::Answer& answer) {
        // The tab is released and redrawn whatever the answer is; only the message depends on it.
        SetBlock(false);
        Repaint();
        if (answer) OrvaneUIManager::YesPopup(message);
    });
}

// Daily packages.

static const CashPaymentGoodsData* DailyGoods() { // null if there is no daily package
    const CashShopData* product = FirstOf(ShopTabType::PackageShop_Daily);
    if (!product) return nullptr;
    for (const CashPaymentGoodsData& row :
         CashPaymentGoodsDataManager::Instance()->GetCashGoodsData(product->realcash_goods_guroup_id))
        return &row;
    return nullptr;
}

PackageSteps::Kind PackageShop_Daily::Type() const { return {ShopTabType::PackageShop_Daily, 0, 262445}; }
bool PackageShop_Daily::IsOwned() const { return AccountDataManager::Instance()->IsDailyPurchase(); }
size_t PackageShop_Daily::FirstShown() const {
    // Starts at the last collected slot, so the next one is beside it: 5 collected gives index 4.
    // The lower bound keeps 0 collected from giving -1, which would wrap to a huge size_t.
    return std::max(AccountDataManager::Instance()->dailyGoodsCount - 1, 0);
}

std::vector<PackageSlotData> PackageShop_Daily::Steps() {
    constexpr int dayText = 262984, dayCollectedText = 262985;
    std::vector<PackageSlotData> steps;
    const CashPaymentGoodsData* package = DailyGoods();
    const auto account = AccountDataManager::Instance();
    const auto textOf = [](int text, int day) { return FilledText(text, {{"{day}", day}}); };
    for (int day = 1; package && day <= package->everyday_lastday; day++) {
        PackageSlotData step;
        for (const auto* row :
             CashPaymentGoodsDataManager::Instance()->GetDailyGoodsDatas(package->everyday_group_id, day))
            step.goods.emplace_back(static_cast<E_GIFT_TYPE>(row->goods_type), row->goods_id, row->goods_cnt);
        if (step.goods.empty()) continue; // a day without goods has no slot, since the server counts only slots
        step.description = day == 1 ? cText::GetText(AtOnceText) : textOf(dayText, day);
        // Progress is compared with the slot's index, not the day. If days 1, 2 and 4 have goods
        // and 2 slots are collected, day 4 has index 2 and is the one that can be ready.
        const size_t index = steps.size();
        if (index < account->dailyGoodsCount) step.receiveType = ClaimButton::Taken;
        else if (account->canRecieveDailyGoods && index == account->dailyGoodsCount)
            step.receiveType = ClaimButton::Ready;
        step.onReceive = Bound(this, [=, this] {
            // Sends the package's id, the same for each day; the day appears only in the message.
            // Clearing canRecieveDailyGoods keeps the next slot from being ready straight away;
            // ResetPackageData sets it again.
            Collect(Protocol::REQUEST_EVERYDAY_GOODS_GET, package->id,
                    [] {
                        const auto collector = AccountDataManager::Instance();
                        collector->canRecieveDailyGoods = false;
                        collector->dailyGoodsCount++;
                    },
                    textOf(dayCollectedText, day));
        });
        steps.push_back(std::move(step));
    }
    return steps;
}

void ShopCommands::ResetPackageData() {
    const auto account = AccountDataManager::Instance();
    // With nothing collected yet, the permission to collect is left as it is.
    if (account->dailyGoodsCount == 0) return;
    account->canRecieveDailyGoods = true;
    const CashPaymentGoodsData* package = DailyGoods();
    if (package && account->dailyGoodsCount >= package->everyday_lastday) account->SetIsDailyPurchase(false);
    if (account->canRecieveDailyGoods) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::PACKAGE);
}

// The variable exists for its initializer, which registers at program start. The subscription has
// no owner and does not depend on a tab, so new days are noticed with the shop closed.
static const bool hearsOfNewDays =
    OnClientStart.Add([](NetworkManager&) { DayResetAction().Add(nullptr, ShopCommands::ResetPackageData); });

// Level and chapter packages: a step becomes available once the previous one is collected.

static ClaimButton::State StateOf(int collected, int step, int before, bool isReached, bool isFree) {
    if (collected < 0) return ClaimButton::NotYet;
    if (isFree || (isReached && collected >= step)) return ClaimButton::Taken;
    return isReached && collected >= before ? ClaimButton::Ready : ClaimButton::NotYet;
}

PackageSteps::Kind PackageShop_Level::Type() const {
    return {ShopTabType::PackageShop_Level, static_cast<int>(PackageType::LevelDalseong), 262447};
}
bool PackageShop_Level::IsOwned() const { return AccountDataManager::Instance()->levelRwdPackPurchaseCnt > 0; }

std::vector<PackageSlotData> PackageShop_Level::Steps() {
    constexpr int levelText = 262986;
    std::vector<PackageSlotData> steps;
    // The first step has no predecessor, so it is compared with the number in Null. The list must
    // be in the order of collection, because each later step is opened by the one before it.
    int before = LevelRewardPackageData::Null.rewardStep;
    for (const LevelRewardPackageData& each : QuestDataManager::Instance()->levelRwdPackageDataList) {
        PackageSlotData step;
        step.description =
            each.targetLevel < 1 ? cText::GetText(AtOnceText) : FilledText(levelText, {{"{level}", each.targetLevel}});
        step.goods = each.GetRewards();
        step.receiveType = StateOf(OwnData().levelRwdPackageRwdStep, each.rewardStep, before,
                                   OwnData().Level() >= each.targetLevel, each.targetLevel == 0);
        step.onReceive = Bound(this, [this, number = each.rewardStep] {
            // Stores the step's own number instead of counting up, so gaps in the numbering do no
            // harm.
            Collect(Protocol::REQUEST_PAY_LEVEL_REWARD, number,
                    [=] { OwnData().levelRwdPackageRwdStep = number; }, cText::GetText(CollectedText));
        });
        before = each.rewardStep;
        steps.push_back(std::move(step));
    }
    return steps;
}

PackageSteps::Kind PackageShop_Quest::Type() const {
    return {ShopTabType::PackageShop_Quest, static_cast<int>(PackageType::Scenario), 262446};
}
bool PackageShop_Quest::IsOwned() const { return AccountDataManager::Instance()->questRwdPackPurchaseCnt > 0; }

/// The hero's chapter in the main story; 0 if the hero has no main quest.
static int Chapter() {
    const auto quest = OwnData().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false);
    const QuestData* row = quest ? quest->Data : nullptr;
    return row ? row->quest_title_count : 0;
}

std::vector<PackageSlotData> PackageShop_Quest::Steps() {
    std::vector<PackageSlotData> steps;
    const auto quests = QuestDataManager::Instance();
    int before = QuestRewardPackageData::Null.rewardStep;
    for (const QuestRewardPackageData& each : quests->questRwdPackageDataList) {
        PackageSlotData step;
        // A step below chapter 1 and a chapter without a quest row both leave target null, and
        // then show the same text.
        const QuestData* target =
            each.questStep < 1 ? nullptr : quests->GetMainQuestData_ByQuestTitleCount(each.questStep);
        step.description =
            target ? Format("{0}. {1}", each.questStep, cText::GetText(target->name_id)) : cText::GetText(AtOnceText);
        step.goods = each.GetRewards();
        // A level step opens at its target level, but a chapter must be finished: the step for
        // chapter 3 opens at chapter 4. Without a main quest, Chapter() is 0 and no numbered
        // chapter counts as reached.
        step.receiveType = StateOf(OwnData().CharQuestInfo.rwdPackageRwdStep, each.rewardStep, before,
                                   Chapter() > each.questStep, each.questStep == 0);
        step.onReceive = Bound(this, [this, number = each.rewardStep] {
            Collect(Protocol::REQUEST_PAY_MAIN_QUEST_REWARD, number,
                    [=] { OwnData().CharQuestInfo.rwdPackageRwdStep = number; }, cText::GetText(CollectedText));
        });
        before = each.rewardStep;
        steps.push_back(std::move(step));
    }
    return steps;
}
