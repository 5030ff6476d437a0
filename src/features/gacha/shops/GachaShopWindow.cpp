#include "features/gacha/shops/GachaShopWindow.h"

#include "features/gacha/GachaCommands.h"
#include "features/gacha/draws/FreeDraw.h"
#include "features/gacha/shops/DropEvents.h"
#include "features/gacha/show/GachaResultUI.h"
#include "features/shop/ShopCommands.h"
#include "features/shop/cash/HistorySetting.h"
#include "game/Window.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "game/hud/NotificationUI.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SpecialMusic.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/account/Balance.h"
#include "user/character/Lessons.h"
#include "user/goods/Letters.h"
#include "user/items/UserItemData.h"
#include "user/services/InAppTracker.h"
#include "user/slots/CommonUtilRewards.h"

using Rules = GachaShopWindow::Rules;

static constexpr int CannotBuyText = 260672, EventEndedText = 263962;

// Window.

void GachaShopWindow::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("historyButton", historyButton);
    f("probabilityButtons", probabilityButtons);
    f.Action("OpenHistory", &GachaShopWindow::OpenHistory);
    f.Action("OpenOdds", &GachaShopWindow::OpenOdds);
    f.Action("OpenBonusOdds", &GachaShopWindow::OpenBonusOdds);
}

void GachaShopWindow::Init(const OpenRequest& data, bool bInitLocalPos) {
    constexpr int oddsFeature = 3121;
    OrvaneUIControl::Init(data, bInitLocalPos);
    for (const IOrvaneUISetting* each : UISettings)
        if (each->SettingType() == UISettingType::History)
            historyButton->SetActive(static_cast<const HistorySetting*>(each)->IsAllowGachaHistory);
    const bool showsOdds = CustomConfig::FeatureOptions()->ContainFeature(oddsFeature);
    for (const auto& button : probabilityButtons) button->SetActive(showsOdds);
    SpecialMusic::Play(E_SOUND_PLAY_CONDITION::BGM_GACHA_SHOP);
    if (!Lessons::isPlayingMainTutorial()) InAppTracker::EnterGacha();
}

void GachaShopWindow::Close() {
    OrvaneUIControl::Close();
    SpecialMusic::Stop(E_SOUND_PLAY_CONDITION::BGM_GACHA_SHOP);
}

void GachaShopWindow::OnDestroy() {
    OrvaneUIControl::OnDestroy();
    NotificationUI::waitServerNotification() = false;
}

void GachaShopWindow::OpenHistory() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GACHA_HISTORY); }
void GachaShopWindow::OpenOdds() { CommonUtil::OpenProbabilityDetail(false, ProductOfOdds(false)); }
void GachaShopWindow::OpenBonusOdds() { CommonUtil::OpenProbabilityDetail(true, ProductOfOdds(true)); }

// After the animation.

static void ShowPurchaseResultPopup(const Rules& way, int mailed) {
    constexpr float seconds = 1.5f;
    if (way.holdsNotices) NotificationUI::waitServerNotification() = false;
    TellBriefly(PurchaseTexts::Bought, seconds, [&way, mailed] {
        if (mailed > 0) TellOfFullBag(mailed, way.afterThanks);
        else if (way.afterThanks) way.afterThanks();
    });
}

Ref<OrvaneUIControl> GachaShopWindow::ShowInMachine(Prizes::Shown cards, GachaShopService::GachaType type) {
    const auto show = As<GachaResultUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI));
    if (show) show->ShowResult(std::move(cards.targets), std::move(cards.isTradables), type);
    return show;
}

/// Calls `next` when the animation's window has closed, or immediately if there were no prizes to show.
static void After(const Ref<OrvaneUIControl>& show, Life owner, const std::function<void()>& next) {
    if (show && !show->isDestroyed()) show->OnClose.Add(owner, next);
    else next();
}

static void Show(const Rules& way, const Prizes& prizes, const CashShopData& product, int mailed, Life shop) {
    After(way.show(prizes, product), way.alwaysThanks ? Life() : shop,
          [&way, mailed] { ShowPurchaseResultPopup(way, mailed); });
}

// Drawing.

static bool CountsByPet(const CashShopData& product) { return product.goods_type == 28 || product.goods_type == 29; }

/// `product` and `way` exist as long as the app runs.
static void TakePaid(const Rules& way, const CashShopData& product, const Record& reply,
                     const std::shared_ptr<UserItemData>& ticket, Life shop) {
    const auto achievements = AchieveDataManager::Instance();
    const auto prizes = Prizes::OfPaid(reply);
    if (prizes) prizes->Cards(false); // throws if the reply is malformed, before anything is added
    if (ticket) OwnData().CharItemInfo.UseConsumableItem(ticket, 1);
    const bool byPet = way.countsPets && CountsByPet(product);
    if (!byPet && (prizes || way.countsEmpty)) achievements->ItemChoiceCheck(product.goods_type);
    if (!prizes) return;
    const int mailed = prizes->TakeAll();
    if (byPet) achievements->IncreasePetGachaAchieveCount(prizes->Count());
    if (!ticket) DeductPrice(product.payType(), product.pay);
    const auto account = AccountDataManager::Instance();
    account->SetMileage(Sum(account->Mileage(), RecordReader("draw", *reply).Get<int>("m")));
    Show(way, *prizes, product, mailed, shop);
}

void GachaShopWindow::RequestChoiceItemShop(const CashShopData& product, const std::shared_ptr<UserItemData>& ticket) {
    if (!guard.IsOpen()) return;
    const Rules& way = Way();
    const E_GAME_EVENT_TYPE event = way.eventOf(product.id);
    const bool isDuringEvent = way.asksForEvents && DropEvents::IsRunning(event);
    if (way.holdsNotices) NotificationUI::waitServerNotification() = true;
    const auto take = [&way, &product, ticket, shop = Life(this)](const Record& reply) {
        TakePaid(way, product, reply, ticket, shop);
    };
    const auto hear = [this, event](const RequestGuard::Answer& answer) {
        answer ? OnDrawn() : Explain(answer, event);
    };
    if (ticket)
        GachaCommands::Send_GACHA_ITEM_REQUEST_CHOICE_ITEMSHOP(guard, product.id, ticket->m_nNo, false, take, hear);
    else
        ShopCommands::Send_REQUEST_CHOICE_ITEMSHOP(guard, product.id, product.payType(), product.pay, isDuringEvent,
                                                   take, hear);
}

/// Shows the delayed notifications if no reply, and so no animation, will follow.
static void ReleaseNotices(const RequestGuard::Answer& answer) {
    using enum RequestGuard::Outcome;
    if (answer.outcome == NotSent || answer.outcome == Lost) NotificationUI::waitServerNotification() = false;
}

void GachaShopWindow::Explain(const RequestGuard::Answer& answer, E_GAME_EVENT_TYPE event) {
    ReleaseNotices(answer);
    if (answer.outcome != RequestGuard::Outcome::Refused) return;
    const std::string failed = cText::GetText(CannotBuyText);
    if (answer.code == ResultCode::NOT_IN_PROGRESS) {
        OrvaneUIManager::YesPopup(EventEndedText);
        EventManager::Instance()->EventDataList[event].clear();
        OnEventsEnded();
    } else if (answer.code != ResultCode::RESULT_CODE_MESSAGE) {
        OrvaneUIManager::YesPopup(failed);
    } else if (const RecordReader read("refusal", *answer.reply); read.Has("1")) {
        OrvaneUIManager::YesPopup(Format("{0}\n[{1}]", failed, cText::GetText(read.Get<int>("1"))));
    }
}

void GachaShopWindow::RequestFreeGacha(const CashShopData& product, bool asFreeGatcha) {
    if (!guard.IsOpen()) return;
    const Rules& way = Way();
    if (way.holdsNotices) NotificationUI::waitServerNotification() = true;
    const auto take = [&way, &product, shop = Life(this)](const Record& reply) {
        const auto prizes = Prizes::OfFree(reply);
        if (!prizes) return;
        prizes->Cards(false);
        const int mailed = prizes->TakeFree();
        if (const FreeDraw* draw = FreeDraw::Of(product)) draw->Drawn();
        Show(way, *prizes, product, mailed, shop);
    };
    const auto hear = [this](const RequestGuard::Answer& answer) {
        if (answer) return OnDrawn();
        ReleaseNotices(answer);
        ShopCommands::ExplainRefusal(answer);
    };
    const PayType* payType = asFreeGatcha ? PayType::FREE_GATCHA : product.payType();
    ShopCommands::Send_REQUEST_CHOICE_ITEMSHOP(guard, product.id, payType, product.pay, false, take, hear);
}

void GachaShopWindow::RequestTutorial(const std::vector<int>& petID, std::function<void()> afterWork) {
    static const CashShopData tutorialDraw{.id = 4005};
    Prizes pets;
    for (const int id : petID) pets.goods.push_back(Keys({{"1", static_cast<uint8_t>(E_GIFT_TYPE::PET)}, {"2", id}}));
    After(Way().show(pets, tutorialDraw), {}, afterWork);
}
