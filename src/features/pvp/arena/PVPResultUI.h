#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class RankMark;

/// A player's result from the server. The name and team are added from the arena.
struct PVPPlayerResult {
    int cid = 0;
    std::string name;
    int team = 0; // 1: red, 2: blue
    int rankPoint = 0, honorPoint = 0, victoryPoint = 0, addPoint = 0;
    int outcome = 0; // 1: won, 0: draw, otherwise lost
    int userGamePoint = 0, killCount = 0, accruedDamage = 0;
    int gameScore = 0; // melee score
};

/// Opens the results of a match. The first time, this also adds the player's honour points to the account.
struct Window_PVPResult : UICreateData {
    explicit Window_PVPResult(std::vector<PVPPlayerResult> results) : results(std::move(results)) {}
    std::vector<PVPPlayerResult> results;
    void Credit() const;

private:
    mutable bool isCredited = false;
};

/// A player's row in the results.
class PVPResultListTemplate : public Component {
public:
    void InitFree(const PVPPlayerResult& player, int rank);
    void InitTeam(const PVPPlayerResult& player);
    void NameFields(Fields& f) override;

private:
    void Init(const PVPPlayerResult& player, int kills, int points);
    Ref<RankMark> rank; // only in rows for a melee
    Ref<CustomTextMesh> playerName, killCount, victoryPoint, honorPoint;
    Ref<SceneObject> highlight; // highlights the player's own row
};

/// The results of a match: either all players by score, or two teams. Closing the popup leaves the arena.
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
    Ref<SceneObject> cheer; // only for winners
    Ref<CustomTextMesh> teamResultText;
    std::vector<Color> winColor, loseColor, drawColor; // top and bottom colours
    Team redTeam, blueTeam;
    Ref<PVPResultListTemplate> freePVPResultTemplate, teamPVPResultTemplate;
    std::vector<Ref<PVPResultListTemplate>> rows;
};
