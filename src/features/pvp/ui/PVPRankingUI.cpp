/*
 * Sorts a ranking and fills the list shared by all three arena rankings. PVPMainUI calls
 * SetViewType with the data it holds, and each row receives its player together with its place
 * after sorting. The row keeps the ids and name for its inspect button.
 */
#include "features/pvp/ui/PVPRankingUI.h"

#include "engine/Format.h"
#include "features/pvp/ranking/RankMark.h"
#include "game/Window.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "user/character/OwnData.h"
#include "user/chat/ChatData.h"
#include "user/requests/Game_Popup_FriendDetail.h"

COMPONENT(PVPRankingTemplate);
COMPONENT(PVPRankingUI);

// A row.

void PVPRankingTemplate::NameFields(Fields& f) {
    f("highlight", highlight);
    f("rank", rank);
    f("playerJobIcon", playerJobIcon);
    f("playerName", playerName);
    f("playerPoint", playerPoint);
    f("playerInspectButton", playerInspectButton);
    f.Action("OnClickInspect", &PVPRankingTemplate::OnClickInspect);
}

void PVPRankingTemplate::ShowData(const PVPMainUI::PVPUserRank& player, PVPMainUI::RankType rankType, int index) {
    uid = player.uid;
    cid = player.cid;
    userName = player.name;
    const bool isGlobal = rankType == PVPMainUI::RankType::Global;
    // Global rows show the server's rank. The others are numbered by their place in the list, so
    // index 0 shows 1, but a score below 1 counts as not ranked.
    rank->Show(isGlobal ? player.rank : player.score < 1 ? RankMark::NotRanked : index + 1);
    playerName->SetText(ChatText::ShownName(player.name));
    playerPoint->SetText(FilledText(ValueTexts::Points, {{ReplacingValueType::POINT, player.score}}));
    GameObjectUtils::SetJobIcon(playerJobIcon, player.job);
    playerInspectButton->SetActive(player.name != OwnData().Name());
    highlight->SetActive(IsOwnCharacter(player.cid));
}

void PVPRankingTemplate::OnClickInspect() {
    // A uid of 0 occurs in the row that PVPMainUI adds for the player among friends.
    if (uid != 0) Game_Popup_FriendDetail::Open(uid, cid, userName);
}

// List.

void PVPRankingUI::NameFields(Fields& f) {
    list.NameFields(f, "scrollArea", "rankTemplate");
}

void PVPRankingUI::SetViewType(PVPMainUI::RankType type, const PVPMainUI::Ranking& ranking) {
    // A copy, so that sorting leaves the window's stored ranking alone. A ranking that isn't
    // loaded becomes an empty list.
    auto rows = ranking.value_or(std::vector<PVPMainUI::PVPUserRank>());
    std::ranges::sort(rows, {}, [](const PVPMainUI::PVPUserRank& each) {
        // Negating the score puts the highest first: 30 and 10 become -30 and -10.
        return std::tuple(-each.score, each.rank, each.cid); // so that all players see equal scores in the same order
    });
    // Counts the rows as they are filled, so it is right only while they are filled in sorted
    // order.
    int place = 0;
    list.Fill(rows, [&](PVPRankingTemplate& row, const PVPMainUI::PVPUserRank& player) {
        row.ShowData(player, type, place++);
    });
    list.scrollArea->SetValue(0);
}
