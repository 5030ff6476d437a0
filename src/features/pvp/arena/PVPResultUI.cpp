#include "features/pvp/arena/PVPResultUI.h"

#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "features/pvp/ranking/RankMark.h"
#include "game/Window.h"
#include "game/field/fight/Fighters.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/OwnData.h"

COMPONENT(PVPResultListTemplate);
COMPONENT(PVPResultUI);

using enum PVPResultUI::TeamPVPResult;

static constexpr int RedScoreText = 262987, BlueScoreText = 262988;
static constexpr int RedTeam = 1, BlueTeam = 2;

void Window_PVPResult::Credit() const {
    if (std::exchange(isCredited, true)) return;
    for (const PVPPlayerResult& each : results)
        if (IsOwnCharacter(each.cid)) AccountDataManager::Instance()->HonorPoint += each.honorPoint;
}

// A row.

void PVPResultListTemplate::NameFields(Fields& f) {
    f.Optional("rank", rank);
    f("playerName", playerName);
    f("killCount", killCount);
    f("victoryPoint", victoryPoint);
    f("honorPoint", honorPoint);
    f("highlight", highlight);
}

void PVPResultListTemplate::InitFree(const PVPPlayerResult& player, int place) {
    rank->Show(place);
    Init(player, player.rankPoint, player.gameScore);
}

void PVPResultListTemplate::InitTeam(const PVPPlayerResult& player) {
    Init(player, player.killCount, player.rankPoint);
}

void PVPResultListTemplate::Init(const PVPPlayerResult& player, int kills, int points) {
    playerName->SetText(CustomTextMesh::StripSymbols(player.name));
    killCount->SetText(Format("{0:n0}", kills));
    victoryPoint->SetText(Format("{0:n0}", points));
    honorPoint->SetText(Format("{0:n0}", player.honorPoint));
    highlight->SetActive(IsOwnCharacter(player.cid));
}

// Window.

void PVPResultUI::Team::NameFields(Fields& f) {
    f("teamResultText", teamResultText);
    f("teamScoreText", teamScoreText);
    f("resultContainer", resultContainer);
}

void PVPResultUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("teamPVP", teamPVP);
    f("freePVP", freePVP);
    f("teamResultText", teamResultText);
    f("cheer", cheer);
    f("freeEarlyFinishingNotice", freeEarlyFinishingNotice);
    f("teamEarlyFinishingNotice", teamEarlyFinishingNotice);
    f("winColor", winColor);
    f("loseColor", loseColor);
    f("drawColor", drawColor);
    f("redTeam", redTeam);
    f("blueTeam", blueTeam);
    f("freePVPResultContainer", freePVPResultContainer);
    f("freePVPResultTemplate", freePVPResultTemplate);
    f("teamPVPResultTemplate", teamPVPResultTemplate);
}

void PVPResultUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Window_PVPResult>(data);
    request.Credit();
    const auto arena = GameScene_MultiBrawl::Current();
    if (!arena) return OrvaneUIPopup::Close();
    std::vector<PVPPlayerResult> players;
    for (PVPPlayerResult each : request.results)
        if (const auto* known = arena->EverHere(each.cid)) {
            each.name = known->name;
            each.team = known->teamNumber;
            players.push_back(each);
        }
    if (players.size() < request.results.size()) return Close(); // an unknown player: the list would be incomplete

    for (const auto& row : std::exchange(rows, {})) Destroy(Ref(&row->Object()));
    const bool isMelee = GameScene_MultiBrawl::PVPSeasonInfo().IsMelee();
    freePVP->SetActive(isMelee);
    teamPVP->SetActive(!isMelee);
    isMelee ? ShowFree(std::move(players)) : ShowTeams(std::move(players));
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CONGRATULATION);
    CommonUtil::CloseUIByType({UIControlType::GAME_POPUP_SETTING, UIControlType::GAME_POPUP_REBIRTH});
}

void PVPResultUI::Close() {
    if (const auto arena = GameScene_MultiBrawl::Current()) arena->ExitPVP();
    OrvaneUIPopup::Close();
}

void PVPResultUI::ShowFree(std::vector<PVPPlayerResult> players) {
    freeEarlyFinishingNotice->SetActive(players.size() == 1);
    std::ranges::stable_sort(players, std::greater(), &PVPPlayerResult::gameScore);
    cheer->SetActive(!players.empty() && IsOwnCharacter(players.front().cid));
    for (const PVPPlayerResult& each : players) {
        rows.push_back(Instantiate(freePVPResultTemplate, freePVPResultContainer));
        rows.back()->InitFree(each, static_cast<int>(rows.size()));
    }
}

void PVPResultUI::ShowTeams(std::vector<PVPPlayerResult> players) {
    const auto of = [&](int team) { return std::ranges::count(players, team, &PVPPlayerResult::team); };
    teamEarlyFinishingNotice->SetActive(of(RedTeam) == 0 || of(RedTeam) == std::ssize(players));
    std::ranges::stable_sort(players, std::greater(), &PVPPlayerResult::rankPoint);
    TeamPVPResult result = WIN;
    int ownTeam = RedTeam;
    for (const PVPPlayerResult& each : players)
        if (IsOwnCharacter(each.cid)) {
            result = each.outcome == 1 ? WIN : each.outcome == 0 ? DRAW : LOSE;
            ownTeam = each.team;
        }
    const TeamPVPResult others = result == WIN ? LOSE : result == LOSE ? WIN : DRAW;
    cheer->SetActive(result == WIN);
    Write(teamResultText, result);
    ShowTeam(redTeam, RedTeam, RedScoreText, players, ownTeam == RedTeam || ownTeam == 0 ? result : others);
    ShowTeam(blueTeam, BlueTeam, BlueScoreText, players, ownTeam == BlueTeam || ownTeam == 0 ? result : others);
}

void PVPResultUI::ShowTeam(const Team& team, int number, int scoreText, const std::vector<PVPPlayerResult>& players,
                           TeamPVPResult result) {
    int kills = 0, points = 0;
    for (const PVPPlayerResult& each : players) {
        if (each.team != number) continue;
        kills += each.killCount;
        points += each.victoryPoint;
        rows.push_back(Instantiate(teamPVPResultTemplate, team.resultContainer));
        rows.back()->InitTeam(each);
    }
    Write(team.teamResultText, result);
    team.teamScoreText->SetText(FilledText(scoreText, {{ReplacingValueType::COLOR, "[FFFFFFFF]"},
                                                       {ReplacingValueType::POINT, points},
                                                       {ReplacingValueType::KILL, kills}}));
}

void PVPResultUI::Write(const Ref<CustomTextMesh>& text, TeamPVPResult result) const {
    const std::vector<Color>& colors = result == WIN ? winColor : result == LOSE ? loseColor : drawColor;
    text->SetText(result == WIN ? "WIN" : result == LOSE ? "LOSE" : "DRAW");
    text->SetColor(colors.at(0), colors.at(1));
}
