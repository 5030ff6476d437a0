/*
 * Shows two rankings of houses: a hot list that is loaded once, and the likes of the current
 * season, which come page by page. ChangePage either shows what is already stored or requests it.
 * Answers are stored first and then drawn by the Show methods, which do nothing unless their page
 * is visible, so a late answer is kept without disturbing the other page. StartSeason has to run
 * before likes are requested, because it finds the season and clears the previous one's rows.
 */
#include "features/housing/windows/MyRoomRankingUI.h"

#include "features/housing/scene/HouseCommands.h"
#include "game/Window.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/HousingTexts.h"

COMPONENT(MyRoomRankingUI);

using enum HousingRankingType;

static constexpr int NobodyText = 263668;

void MyRoomRankingUI::NameFields(Fields& f) {
    f("tabs", tabs);
    f("hotListContent", hotListContent);
    f("likeRankingContent", likeRankingContent);
    f("seasonDates", seasonDates);
    f("rankingUINoticeText", rankingUINoticeText);
    f("startDateText", startDateText);
    f("endDateText", endDateText);
}

void MyRoomRankingUI::Init() {
    for (const auto& list : {hotListContent, likeRankingContent}) list->onEnterClicked = HouseCommands::EnterHouse;
    // The index is cast directly, so the order of the tabs must match the values of
    // HousingRankingType.
    tabs->OnChange.Add(this, [this](auto&& group) { ChangePage(HousingRankingType{group->SelectedIndex()}); });
    OnPulledPastEnd(likeRankingContent->Object().Get<Kit2dUIScrollableArea>(), this, [this] {
        if (likeSeasonData && !liked.isFinished) ReqLikeListPage();
    });
    DayResetAction().Add(this, [this] {
        if (Shows(Popularity)) ChangePage(Popularity); // the season may have ended
    });
    StartSeason();
}

void MyRoomRankingUI::Activate() {
    isActivated = true;
    tabs->SetSelectedIndex(0);
    ChangePage(HotList);
}

void MyRoomRankingUI::ChangePage(HousingRankingType page) {
    rankingType = page;
    hotListContent->Object().SetActive(page == HotList);
    likeRankingContent->Object().SetActive(page == Popularity);
    // The dates and the notice of the previous page are hidden at once, since a requested page is
    // drawn only when its answer arrives.
    seasonDates->SetActive(false);
    Notice(0);
    // An empty list still counts as loaded, because hotList is an optional, and isn't requested
    // again.
    if (page == HotList) return hotList ? ShowHotListPage() : ReqHotListPage();
    if (likeSeasonData && likeSeasonData->End_Date() < ServerTime()) StartSeason();
    // While next is 1, the season's first page has to be requested. Otherwise the stored rows, or
    // the notice that there is no season, can be shown immediately.
    const bool isNew = likeSeasonData && liked.next == 1;
    isNew ? ReqLikeListPage() : ShowLikeListPage();
}

void MyRoomRankingUI::Notice(int text) {
    rankingUINoticeText->Object().SetActive(text != 0);
    if (text != 0) rankingUINoticeText->SetText(cText::GetText(text));
}

// Ranking by deco points.

void MyRoomRankingUI::ReqHotListPage() {
    HouseCommands::OnRequestHouseHotList(hotRequest, [this](const RequestGuard::Answer& answer) {
        // After a failure hotList stays unset, so the next visit to the page asks again.
        if (!answer) return;
        hotList = HousingRanking::ReadHotList(answer.reply);
        ShowHotListPage();
    });
}

void MyRoomRankingUI::ShowHotListPage() {
    if (!Shows(HotList)) return;
    hotListContent->Show(*hotList);
    Notice(hotList->empty() ? NobodyText : 0);
}

// Ranking by likes in this season.

void MyRoomRankingUI::StartSeason() {
    likeSeasonData = HousingDataManager::Instance()->GetSeasonDataByDate(ServerTime());
    // The pages and the player's own row belong to one season, so they are dropped together with
    // it.
    liked = {};
    ownHouse.reset();
}

void MyRoomRankingUI::ReqLikeListPage() {
    // Captured so that the answer is read under the same condition as the request. The player's
    // own record is requested only until ownHouse is filled.
    const bool hasHouse = OwnHouse().HasHouse();
    HouseCommands::OnRequestLikeRankList(
        likeRequest, liked.next, hasHouse && !ownHouse, [this, hasHouse](const RequestGuard::Answer& answer) {
            if (answer.code == ResultCode::NOT_LIKE_SEASON) {
                // The server's word overrides the season found by date. Without a season the own
                // row is skipped too, and only the notice remains.
                likeSeasonData = nullptr;
                liked.houses.clear();
                return ShowLikeListPage();
            }
            if (!answer) return;
            liked.Take(answer.reply);
            HousingRanking::SortByLikes(liked.houses, HousingRanking::Ties::First);
            if (!ownHouse) {
                const auto account = AccountDataManager::Instance();
                ownHouse = {.rankingType = Popularity,
                            .isMyRanking = true,
                            .hasMyRoom = hasHouse,
                            .name = account->MainCharName(),
                            .uid = account->UserID,
                            .cid = OwnData().CID};
                // If the reply has no own record, the row still shows the player's name, with the
                // other values left at their defaults.
                if (const Record own = answer.reply->ContainsKey("1") ? answer.reply->GetGSObject("1") : nullptr) {
                    ownHouse->value = own->GetInt("ls");
                    ownHouse->houseSkinID = own->GetShort("3");
                    ownHouse->bgSkinID = own->GetShort("4");
                }
            }
            ShowLikeListPage();
        });
}

void MyRoomRankingUI::ShowLikeListPage() {
    if (!Shows(Popularity)) return;
    HousingRanking::Rows rows;
    // The own row goes on top whatever its likes, and it keeps the list from counting as empty
    // below.
    if (ownHouse && likeSeasonData) rows.push_back(*ownHouse);
    rows.insert(rows.end(), liked.houses.begin(), liked.houses.end());
    likeRankingContent->Show(rows);
    Notice(!likeSeasonData ? HousingTexts::NoSeason : rows.empty() ? NobodyText : 0);
    seasonDates->SetActive(likeSeasonData != nullptr);
    if (!likeSeasonData) return;
    startDateText->SetText(TimeWords::Date(Times::OnDevice(likeSeasonData->Start_Date())));
    endDateText->SetText(TimeWords::Date(TimeWords::LastDay(Times::OnDevice(likeSeasonData->End_Date()))));
}
