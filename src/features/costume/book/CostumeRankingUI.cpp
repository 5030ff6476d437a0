/*
 * Loads the ranking of costume books page by page and shows it as a list, with the player's own
 * row apart from it. Init and the end of the list both lead to LoadMore, which appends a page and
 * hands the whole list to the helper again. A click on a row opens the costume book of the account
 * it shows.
 */
#include "features/costume/book/CostumeRankingUI.h"

#include "features/pvp/ranking/RankMark.h"
#include "game/Window.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/ReadRows.h"
#include "user/account/CostumeBookService.h"
#include "user/character/PlayerNames.h"
#include "user/requests/CostumeWindows.h"

COMPONENT(CostumeRankingSlot);
COMPONENT(CostumeRankingUI);

// A row.

CostumeRankingData CostumeRankingData::Read(const GSObject& record) {
    const RecordReader read("rank of a costume book", record);
    // Leaves isPlayer at false, even if the player is in the list; the separate own row sets it
    // itself.
    return {read.Get<int>("1"), read.Get<int>("2"), read.Get<int>("3"), read.Get<int>("5"), read.Get<std::string>("6")};
}

void CostumeRankingSlot::NameFields(Fields& f) {
    f("rankMark", rankMark);
    f("characterNameText", characterNameText);
    f("costumeRankText", costumeRankText);
    f("costumeRankScoreText", costumeRankScoreText);
    f("btn", btn);
}

void CostumeRankingSlot::OnWake() {
    // Reads bindData at the time of the click, so a row that has been given another account opens
    // that one's book.
    btn->OnClick.Add(this, [this] { Window_NewCostumeBook::Open(bindData.uid, bindData.mainCid, bindData.name); });
}

void CostumeRankingSlot::SetData(const CostumeRankingData& data) {
    bindData = data;
    if (data.isPlayer) rankMark->ShowOwn(data.rank);
    else rankMark->Show(data.rank);
    characterNameText->SetText(PlayerNames::Shown(data.name, data.mainCid));
    // The level isn't part of the record; it is calculated from the score.
    costumeRankText->SetText(std::to_string(CostumeBookService::CalculateBeautyLevel(data.score)));
    costumeRankScoreText->SetText(Format("{0:n0}", data.score));
}

// Panel.

void CostumeRankingUI::NameFields(Fields& f) {
    f("mySlot", mySlot);
    f("scroll", scroll);
}

void CostumeRankingUI::Init() {
    helper = scroll->ToHelper<CostumeRankingSlot, CostumeRankingData>([this] { LoadMore(); });
    mySlot->Object().SetActive(false);
    LoadMore();
}

void CostumeRankingUI::Activate() {
    if (ranked.all.empty()) LoadMore();
}

void CostumeRankingUI::LoadMore() {
    if (!ranked.nextPageExist) return;
    // Pages count from 0 in the request but from 1 in the list: a currentPageNumber of 3 is sent
    // as 2.
    guard.Ask(Protocol::REQUEST_COSTUME_BOOK_RANK, Keys({{"1", ranked.currentPageNumber - 1}}), {},
              [this](const RequestGuard::Answer& answer) {
                  if (!answer) return; // the next attempt requests the same page
                  const RecordReader read("ranking of costume books", *answer.reply);
                  ranked.AddPage(ReadRows<CostumeRankingData>("costume book", *answer.reply, "1"), read.Get<bool>("2"));
                  helper->SetData(ranked.all, false);
                  // Field 3 is the player's own rank. Without it, the own row stays as it is,
                  // which is hidden at first.
                  if (!read.Has("3")) return;
                  const auto account = AccountDataManager::Instance();
                  mySlot->Object().SetActive(true);
                  mySlot->SetData({account->UserID, account->MainCharCID, read.Get<int>("3"), account->GetBeautyScore(),
                                   account->MainCharName(), true});
              });
}
