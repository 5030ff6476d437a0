#include "features/pvp/ranking/BattleRankingUI.h"

#include "engine/Format.h"
#include "features/pvp/ranking/RankMark.h"
#include "game/Window.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/requests/Game_Popup_FriendDetail.h"

COMPONENT(BattleRankingSlot);
COMPONENT(BattleRankingUI);

// A row.

static constexpr Color OwnName{0.98f, 1, 0, 1}, OtherName{1, 1, 1, 1};

void BattleRankingSlot::NameFields(Fields& f) {
    f("rankMark", rankMark);
    f("jobSprite", jobSprite);
    f("jobTMesh", jobTMesh);
    f("nameTMesh", nameTMesh);
    f("powerTMesh", powerTMesh);
    f.Action("OnClickDetail", &BattleRankingSlot::OnClickDetail);
}

void BattleRankingSlot::Init(int newUid, int newCid, int ranking, JobBaseType job, const std::string& name,
                             int battlePower, bool isLocalPlayer) {
    uid = newUid;
    cid = newCid;
    nickame = name;
    if (isLocalPlayer) rankMark->ShowOwn(ranking);
    else rankMark->Show(ranking);
    GameObjectUtils::SetJobIcon(jobSprite, job);
    jobTMesh->SetText(Constants::GetItemJobText(static_cast<int>(job)));
    nameTMesh->SetText(PlayerNames::Shown(name, cid));
    nameTMesh->SetColor(isLocalPlayer ? OwnName : OtherName);
    powerTMesh->SetText(Format("{0:n0}", battlePower));
}

void BattleRankingSlot::OnClickDetail() {
    using enum Game_Popup_FriendDetail::PopupType;
    Game_Popup_FriendDetail::Open(uid, cid, nickame, IsOwnCharacter(cid) ? CurrPlayerCharacter : Default);
}

// Panel.

static Ref<RankingManager> Rankings() { return RankingManager::Instance(); }

void BattleRankingUI::NameFields(Fields& f) {
    f("tabs", tabs);
    list.NameFields(f);
    f("mySlot", mySlot);
}

void BattleRankingUI::Init() {
    tabs->OnChange.Add(this, [this](auto&& group) { OnClickTab(group->SelectedIndex()); });
    OnPulledPastEnd(list.scrollArea, this, [this] { Rankings()->LoadPage(curTabType, shownPages + 1); });
    Rankings()->OnRefreshBattleData.Add(this, &BattleRankingUI::Refresh);
    Rankings()->OnClearBattleData.Add(this, &BattleRankingUI::ClearAll);
    Rankings()->OnRefreshMyBattleData.Add(this, &BattleRankingUI::SetMine);
    mySlot->Object().SetActive(false);
    SetView();
}

void BattleRankingUI::SetView() { Rankings()->LoadPage(curTabType, 1); }

void BattleRankingUI::Refresh(BattleRankingType rankType, int page) {
    const auto range = Rankings()->GetAccessIdx(rankType, page);
    if (rankType != curTabType || page != shownPages + 1 || !range) return;
    for (int i = range->first; i < range->second; i++) {
        const BattleRankingData& data = Rankings()->Rows(rankType)[static_cast<size_t>(i)];
        list.Add().Init(data.uid, data.cid, data.ranking, JobBaseType{data.job}, data.charName, data.powerPoint, false);
    }
    shownPages = page;
}

void BattleRankingUI::SetMine() {
    const UserCharacterData& own = OwnData();
    const auto rank = Rankings()->MyBattleRank(curTabType);
    const bool isMine = curTabType == BattleRankingType::Total || RankingManager::IsEqualMyJob(curTabType);
    // If the hero is also in the list, use the battle power from there, so that both rows show the same number.
    const auto& rows = Rankings()->Rows(curTabType);
    const auto listed = std::ranges::find(rows, own.CID, &BattleRankingData::cid);
    const int power = listed != rows.end() ? listed->powerPoint : OwnStats().m_BattlePower.m_nLastBattlePower;
    mySlot->Object().SetActive(true);
    mySlot->Init(own.UID, own.CID, isMine && rank ? static_cast<int>(rank->ranking) : RankMark::NotRanked, own.Job(),
                 own.Name(), power, true);
}

void BattleRankingUI::OnClickTab(int index) {
    if (index < 0 || index == static_cast<int>(curTabType)) return;
    ClearAll();
    curTabType = BattleRankingType{index};
    SetView();
}

void BattleRankingUI::ClearAll() {
    list.Clear();
    list.scrollArea->SetValue(0);
    shownPages = 0;
}
