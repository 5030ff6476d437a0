#pragma once
#include "features/pvp/arena/ArenaScore.h"
#include "game/hub/GameScene_Base.h"

#include <map>

class GSArray;
class PVPPlayerUI;

/// The arena: who fights in it, their scores and the match's clock. Each kind of fight has its rules: in a melee
/// everyone is alone; else red fights blue.
class GameScene_MultiBrawl : public GameScene_Base {
public:
    enum class eEventPVPTeam : int { ALL = 0, RED = 1, BLUE = 2 };

    struct PVPPlayer : ArenaScore {
        PVPPlayer(int cid, std::string name, int team, int score, Ref<PVPPlayerUI> plate, bool isOwn, bool isMelee);
        int cid;
        std::string name, wrappedName; // the second in its colour, for notices
        int teamNumber;
        Ref<PVPPlayerUI> playerUI;
    };

    GameScene_MultiBrawl();
    static Ref<GameScene_MultiBrawl> Current(); // absent while it isn't there, or still loads
    /// The one record of the season, for the whole run.
    static PVPSeasonData& PVPSeasonInfo();
    static void ClearSeasonData() { PVPSeasonInfo() = {}; }

    int GetPotionLimit() override { return PVPSeasonInfo().potionLimit; }
    bool AllowPotionRecharge() override { return false; }
    UsablePotionCountUI PotionDisplay() const override;
    int OthersHPRate() const override { return PVPSeasonInfo().hpRate; }

    // The match, as the server tells of it.

    void SetPlayerTeam(int team) { playerTeam = team; }
    void SetMonsters(std::shared_ptr<GSArray> list) { monsters = std::move(list); } // they appear with the map
    void StartPVP(float timeLeft);                                                  // in milliseconds
    void SetTeam(int cid, const std::string& name, int team, int score, bool changeOutline);
    void PlayerExit(int cid);
    void UserUserKill(int killerID, int victimID) override;
    void UserMonsterKill(int killerID, const std::string& monsterName) override;
    void MonsterKill(const std::string& monsterName, int victimID);
    void ReceivedEndPacket();
    bool GoOn(); // the server finds the end too early. False where it does so long after the match's time
    bool AskToLeave() override;
    void ExitPVP(); // once, unless it failed
    void OnLeave(); // the server has agreed; the match goes on until then
    void LeaveFailed() { isExitRequested = false; }

    // Whom each kind of blow would hit, by team.
    static bool HitAlly(int myTeam, int otherTeam) { return myTeam == otherTeam; }
    static bool HitEnemy(int myTeam, int otherTeam) { return myTeam != otherTeam; }
    static bool HitAll(int, int) { return true; }

    const std::vector<PVPPlayer>& Players() const { return playerList; }
    /// Also of one who has left; null for a stranger.
    const PVPPlayer* EverHere(int cid) const;

    void OnWake() override;
    void OnDestroy() override;

private:
    static constexpr int RedFrom = 30; // seconds left
    Routine Timer();
    void BeginPVP();
    void TryEndPVP();
    void EndPVP();
    void RequestEnd();

    PVPPlayer* Find(int cid);
    bool IsAlly(const PVPPlayer& player) const;
    void SetAllies();
    void ClearAllies();
    void ClearFieldUI();
    void SetOutline(const PVPPlayer& player) const;
    Routine SetOutlineSoon(int cid);
    static void ResetOwnOutline();

    void ShowScores(const PVPPlayer& player);
    void UpdateTeamScore();
    void TellOfStreak(const PVPPlayer& killer);
    Routine TellWhatWaits(); // after the loading page has gone
    void CreateNotificationPopup(const std::string& message);

    bool isEndRequested = false, isExitRequested = false, pvpBegan = false;
    bool mayEndEarly = true; // until the server has refused it
    int playerTeam = 0;
    float playTime = 180;                      // seconds
    double startedAt = 0;                      // in real time
    std::vector<PVPPlayer> playerList;         // in the order in which they came
    std::map<int, PVPPlayer> playerHistoryDic; // by cid, with those who have left
    std::vector<std::string> notificationList; // held until the match begins: the latest five
    std::vector<int> allyList;
    std::shared_ptr<GSArray> monsters;
};
