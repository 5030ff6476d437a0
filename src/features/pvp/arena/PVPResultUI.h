#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class RankMark;

/// What the server makes of one player's match. Name and team come from the arena, which has met him.
struct PVPPlayerResult {
    int cid = 0;
    std::string name;
    int team = 0; // 1 red, 2 blue
    int rankPoint = 0, honorPoint = 0, victoryPoint = 0, addPoint = 0;
    int outcome = 0; // 1 won, 0 drawn, else lost
    int userGamePoint = 0, killCount = 0, accruedDamage = 0;
    int gameScore = 0; // of a melee
};

/// Asks for the results of a match. The honour that the player has won is the account's once, however often it is
/// shown.
struct Window_PVPResult : UICreateData {
    explicit Window_PVPResult(std::vector<PVPPlayerResult> results) : results(std::move(results)) {}
    std::vector<PVPPlayerResult> results;
    void Credit() const;

private:
    mutable bool isCredited = false;
};

/// A player in the results.
class PVPResultListTemplate : public Component {
public:
    void InitFree(const PVPPlayerResult& player, int rank);
    void InitTeam(const PVPPlayerResult& player);
    void NameFields(Fields& f) override;

private:
    void Init(const PVPPlayerResult& player, int kills, int points);
    Ref<RankMark> rank; // only in a melee's row
    Ref<CustomTextMesh> playerName, killCount, victoryPoint, honorPoint;
    Ref<SceneObject> highlight; // on the own row
};

/// The end of a match: everyone by his score, or two teams. Closing it leaves the arena.
class PVPResultUI : public OrvaneUIPopup {
public:
    enum class TeamPVPResult : int { WIN = 0, LOSE = 1, DRAW = 2 };
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    struct Team {
        Ref<CustomTextMesh> teamResultText, teamScoreText;
        Ref<SceneObject> resultContainer;
        void NameFields(Fields& f);
    };
    void ShowFree(std::vector<PVPPlayerResult> players);
    void ShowTeams(std::vector<PVPPlayerResult> players);
    void ShowTeam(const Team& team, int number, int scoreText, const std::vector<PVPPlayerResult>& players,
                  TeamPVPResult result);
    void Write(const Ref<CustomTextMesh>& text, TeamPVPResult result) const;

    Ref<SceneObject> teamPVP, freePVP, freeEarlyFinishingNotice, teamEarlyFinishingNotice, freePVPResultContainer;
    Ref<CustomTextMesh> teamResultText;
    std::vector<Color> winColor, loseColor, drawColor; // top and bottom
    Team redTeam, blueTeam;
    Ref<PVPResultListTemplate> freePVPResultTemplate, teamPVPResultTemplate;
    std::vector<Ref<PVPResultListTemplate>> rows;
};
