/*
 * Fills the arena season panel and handles its three buttons. OnWake binds the buttons and blanks
 * the panel. SetView then draws it from the season record shared through Season() and from the
 * totals and ranking held by mainUI, so mainUI must be set before SetView is called. Starting a
 * match and listing rewards first go through HasEnded, which redraws the panel if the season is
 * over. Collecting a reward skips that check, clears the flag in the shared record and hands the
 * gains to the popup.
 */
#include "features/pvp/ui/PVPSeasonUI.h"

#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "features/pvp/arena/PVPCommands.h"
#include "features/pvp/ui/PVPMainUI.h"
#include "game/Window.h"
#include "ground/core/time/Times.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/helpers/CustomArea.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/character/OwnData.h"
#include "user/goods/IOrvaneGoods.h"

COMPONENT(PVPSeasonUI);

static constexpr int NoSeasonText = 262207, NotRankedText = 262747;
static constexpr int HonourText = 262749, HonourTodayText = 262750, DailyLimitText = 262989, NoLimitText = 262990;
static constexpr int RewardTitle = 260464, RewardForPlace = 262991, RewardForPoints = 262992;
static constexpr Color OpenOutline{0.6392f, 0.1372f, 0.1607f, 1}, ClosedOutline{0.6156f, 0.4666f, 0.1098f, 1};

// Returns a reference to the shared record, not a copy: clearing hasReward in GetReward is what
// keeps the button blocked at the next Draw.
static PVPSeasonData& Season() { return GameScene_MultiBrawl::PVPSeasonInfo(); }

static std::string With(int textId, int value, std::string_view placeholder = ReplacingValueType::POINT) {
    return FilledText(textId, {{placeholder, value}});
}

void PVPSeasonUI::NameFields(Fields& f) {
    f("rewardViewPrefab", rewardViewPrefab);
    f("rewardPopupView", rewardPopupView);
    f("content", content);
    f("seasonTitle", seasonTitle);
    f("seasonDate", seasonDate);
    f("myRanking", myRanking);
    f("myPoints", myPoints);
    f("honorPoints", honorPoints);
    f("dailyHonorPoints", dailyHonorPoints);
    f("textMaxHonorPoint", textMaxHonorPoint);
    f("isMaxIcon", isMaxIcon);
    f("m_btnGameStart", m_btnGameStart);
    f("m_btnRewardList", m_btnRewardList);
    f("m_btnGetReward", m_btnGetReward);
    f("rankHighlight", rankHighlight);
    f("rankPointHighlight", rankPointHighlight);
    f("honorPointHighlight", honorPointHighlight);
    f("buttonHighlight", buttonHighlight);
}

void PVPSeasonUI::OnWake() {
    m_btnGameStart->Init(this, &PVPSeasonUI::StartPVP);
    m_btnGetReward->Init(this, &PVPSeasonUI::GetReward);
    m_btnRewardList->Init(this, &PVPSeasonUI::ShowRankingReward);
    ClearScreen();
}

// Sets the block and the outline colour together, so that the button's look always matches whether
// it can be pressed.
static void Open(const Ref<CommonButton>& start, bool on) {
    start->SetBlock(!on);
    start->m_textName->SetOutlineColor(on ? OpenOutline : ClosedOutline);
}

// Blocks all three buttons as well as emptying the texts, since none of them has data to work with
// yet. Draw decides anew for each button.
void PVPSeasonUI::ClearScreen() {
    Open(m_btnGameStart, false);
    m_btnGetReward->SetBlock(true);
    m_btnRewardList->SetBlock(true);
    for (const auto& text :
         {myPoints, seasonTitle, seasonDate, myRanking, honorPoints, dailyHonorPoints, textMaxHonorPoint})
        text->SetText("");
    isMaxIcon->SetActive(false);
}

void PVPSeasonUI::SetView() { Draw(); }

void PVPSeasonUI::DrawSeason(bool isRunning) {
    Open(m_btnGameStart, isRunning);
    seasonDate->Object().SetActive(isRunning);
    // The totals and the limit are read only while a season runs. With a limit of 500, the icon
    // appears at 500 points but not at 499.
    isMaxIcon->SetActive(isRunning && mainUI->MyTotals().dailyHonorPoints >= Season().dailyHonorLimit);
    if (!isRunning) {
        // Draw has no memory of this popup, so it appears at each Draw without a valid season.
        // HasEnded relies on this to tell the player.
        OrvaneUIManager::YesPopup(NoSeasonText);
        seasonTitle->SetText(cText::GetText(NoSeasonText));
        return textMaxHonorPoint->SetText(cText::GetText(NoLimitText));
    }
    // Reached only with a valid season, so the name, dates and limit of a missing one are never
    // shown.
    const DateTime start = Times::OnDevice(Season().startTime), end = Times::OnDevice(Season().endTime);
    seasonTitle->SetText(Season().pvpName);
    seasonDate->SetText(Format("({0} ~ {1})", TimeWords::Date(start), TimeWords::Date(TimeWords::LastDay(end))));
    textMaxHonorPoint->SetText(With(DailyLimitText, Season().dailyHonorLimit));
}

void PVPSeasonUI::Draw() {
    DrawSeason(Season().IsValidSeason());
    m_btnGetReward->SetBlock(!Season().hasReward);
    m_btnRewardList->SetBlock(!Season().IsValidSeason());

    // Stays "not ranked" if the global ranking is missing or has no row of the player's own
    // character.
    std::string place = cText::GetText(NotRankedText);
    if (const auto& ranking = mainUI->RankingOf(PVPMainUI::RankType::Global))
        for (const auto& row : *ranking)
            if (IsOwnCharacter(row.cid)) place = With(ValueTexts::Rank, row.rank, ReplacingValueType::RANK);
    const PVPMainUI::Totals& own = mainUI->MyTotals();
    myRanking->SetText(place);
    // Zero points are shown as a dash, whereas the honour texts below do show a zero.
    myPoints->SetText(own.rankPoint ? With(ValueTexts::Points, own.rankPoint) : "-");
    // The honour total comes from the account, but today's share comes from the main window's
    // totals, so the two are updated separately.
    honorPoints->SetText(With(HonourText, AccountDataManager::Instance()->HonorPoint));
    dailyHonorPoints->SetText(With(HonourTodayText, own.dailyHonorPoints));
}

// More than a query: when the season is over it also redraws the whole panel, which blocks the
// buttons that no longer apply. Callers must stop when it returns true.
bool PVPSeasonUI::HasEnded() {
    if (!Season().HasEnded()) return false;
    Draw();
    return true;
}

void PVPSeasonUI::StartPVP() {
    if (!HasEnded()) PVPCommands::PVP_StartPVP();
}

// Rewards.

Ref<PVPRewardUI> PVPSeasonUI::RewardUI() {
    // Created on first use as a child of this panel and then reused, so `covered` needs setting
    // only once.
    if (!rewardUI) {
        rewardUI = Instantiate(rewardViewPrefab, &Object());
        rewardUI->covered = content;
    }
    return rewardUI;
}

void PVPSeasonUI::ShowRankingReward() {
    if (HasEnded()) return;
    // A list that has been loaded is shown again without a request. An empty one doesn't count as
    // loaded, so the next press asks again.
    if (!rewardList.empty()) return RewardUI()->SetView(rewardList);
    rewardListRequest.Ask(Protocol::REQUEST_PVP_RANKING_REWARD_LIST, Keys({}), {},
                          [this](const RequestGuard::Answer& answer) {
                              if (!answer || !answer.reply->ContainsKey("1")) return;
                              // Replaces the rows instead of adding to them, so a further answer
                              // can't list the rewards twice.
                              rewardList.clear();
                              for (const Record& each : RecordReader("arena rewards", *answer.reply).Objects("1"))
                                  rewardList.push_back(PVPRewardUI::PVPRewardData::Read(*each));
                              RewardUI()->SetView(rewardList);
                          });
}

// Both reward texts take their figure through the POINT placeholder, even the one about the
// player's place.
static std::string Reason(int textId, int value) {
    return FilledText(textId, {{ReplacingValueType::COLOR, "[FFFFFFFF]"}, {ReplacingValueType::POINT, value}});
}

/// Lists each item and pet separately, and one total for each currency. Tickets of a kind are shown as one, because
/// they are in the mailbox.
static std::vector<GiftData> Summed(const std::vector<Goods>& taken) {
    using enum E_GIFT_TYPE;
    // This order is also the order in which the totals are listed.
    static constexpr E_GIFT_TYPE summed[] = {HP_POTION, GOLD,        DIA,        BLUE_DIA,
                                             MILEAGE,   BUDDY_POINT, PET_TICKET, ITEM_TICKET};
    std::vector<GiftData> gifts;
    std::map<E_GIFT_TYPE, int> sums;
    // For example, 100 gold, an item, 50 gold and 3 pet tickets become the item, then 150 gold,
    // then 1 pet ticket. Goods that yield no gift data are left out.
    for (const Goods& goods : taken) {
        const auto gift = goods->ToGiftData();
        if (!gift) continue;
        if (std::ranges::count(summed, gift->Kind())) sums[gift->Kind()] += gift->item_count;
        else gifts.push_back(*gift);
    }
    for (const E_GIFT_TYPE kind : summed)
        if (sums.contains(kind))
            gifts.emplace_back(kind, 0, kind == PET_TICKET || kind == ITEM_TICKET ? 1 : sums[kind]);
    return gifts;
}

void PVPSeasonUI::GetReward() {
    // Shared by both callbacks, which run after this method has returned. The first fills it and
    // the second reads it. Its string_view keys point to literals, so they never dangle.
    const auto taken = std::make_shared<std::map<std::string_view, std::vector<Goods>>>();
    // Captures only `taken` and not the panel, so the gains can be booked without touching any
    // widget.
    const auto toAccount = [taken](const Record& reply) {
        Season().hasReward = false;
        for (const char* key : {"1", "2"}) {
            if (!reply->ContainsKey(key)) continue;
            for (const auto& goods : TakeGains(reply, {.goods = key}))
                (*taken)[key].push_back(goods->ReplaceGainedItem());
        }
    };
    rewardRequest.Ask(
        Protocol::REQUEST_REWARD_PVP_RANKING, Keys({}), toAccount, [this, taken](const RequestGuard::Answer& answer) {
            // Without an answer the button is left as it was, so the player can try again.
            if (!answer) return;
            const RecordReader read("arena reward", *answer.reply);
            const auto announce = [&](const char* key, int textId, const char* valueKey) {
                if (read.Has(key))
                    rewardPopupView->AddRewardInfo(cText::GetText(RewardTitle), Reason(textId, read.Get<int>(valueKey)),
                                                   Summed((*taken)[key]));
            };
            // The reply pairs its fields crosswise: the goods in "1" belong to the figure in "4",
            // and the goods in "2" to the figure in "3".
            announce("1", RewardForPlace, "4");
            announce("2", RewardForPoints, "3");
            // Clearing hasReward takes effect only at the next Draw, so the visible button is
            // blocked here.
            m_btnGetReward->SetBlock(true);
            SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CONGRATULATION);
        });
}
