#pragma once
#include "features/pvp/arena/ArenaScore.h"
#include "game/hub/GameScene_Base.h"

#include <map>

class GSArray;
class PVPPlayerUI;

/// The arena: its players, their scores and the match's clock. The season determines the kind of fight: in a melee,
/// everyone fights alone; otherwise red fights blue.
class GameScene_MultiBrawl : public GameScene_Base {
public:
    enum class eEventPVPTeam : int { ALL = 0, RED = 1, BLUE = 2 };

    struct PVPPlayer : ArenaScore {
        PVPPlayer(int cid, std::string name, int team, int score, Ref<PVPPlayerUI> plate, bool isOwn, bool isMelee);
        int cid;
        std::string name, wrappedName; // wrappedName: in the player's colour, for notifications
        int teamNumber;
        Ref<PVPPlayerUI> playerUI;
    };

    GameScene_MultiBrawl();
    static Ref<GameScene_MultiBrawl> Current(); // null in other scenes, and while this one is loading
    /// The current season. Independent of the scene.
    static PVPSeasonData& PVPSeasonInfo();
    static void ClearSeasonData() { PVPSeasonInfo() = {}; }

    int GetPotionLimit() override { return PVPSeasonInfo().potionLimit; }
    bool AllowPotionRecharge() override { return false; }
    UsablePotionCountUI PotionDisplay() const override;
    int OthersHPRate() const override { return PVPSeasonInfo().hpRate; }

    // The match, as reported by the server.

    void SetPlayerTeam(int team) { playerTeam = team; }
    void SetMonsters(std::shared_ptr<GSArray> list) { monsters = std::move(list); } // created together with the map
    void StartPVP(float timeLeft);                                                  // timeLeft: in milliseconds
    void SetTeam(int cid, const std::string& name, int team, int score, bool changeOutline);
    void PlayerExit(int cid);
    void UserUserKill(int killerID, int victimID) override;
    void UserMonsterKill(int killerID, const std::string& monsterName) override;
    void MonsterKill(const std::string& monsterName, int victimID);
    void ReceivedEndPacket();
    // continues the match if the server says that it isn't over; returns false if it should have ended long ago
    bool GoOn();
    bool AskToLeave() override;
    void ExitPVP(); // sends only one request, even if called again, unless the request fails
    void OnLeave(); // called when the server has agreed; until then the match continues
    void LeaveFailed() { isExitRequested = false; }

    // Whether an attack that is meant for allies, enemies or everyone hits a player of `otherTeam`.
    static bool HitAlly(int myTeam, int otherTeam) { return myTeam == otherTeam; }
    static bool HitEnemy(int myTeam, int otherTeam) { return myTeam != otherTeam; }
    static bool HitAll(int, int) { return true; }

    const std::vector<PVPPlayer>& Players() const { return playerList; }
    /// Also finds players who have left; null if that player was never in the match.
    const PVPPlayer* EverHere(int cid) const;

    void OnWake() override;
    void OnDestroy() override;

private:
    static constexpr int RedFrom = 30; // the clock turns red when this many seconds are left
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
    Routine TellWhatWaits(); // after the loading screen has closed
    void CreateNotificationPopup(const std::string& message);

    bool isEndRequested = false, isExitRequested = false, pvpBegan = false;
    bool mayEndEarly = true; // false after the server has refused an early end
    int playerTeam = 0;
    float playTime = 180;                      // in seconds
    double startedAt = 0;                      // in real time
    std::vector<PVPPlayer> playerList;         // in the order of joining
    std::map<int, PVPPlayer> playerHistoryDic; // by cid; includes players who have left
    std::vector<std::string> notificationList; // the latest five, shown when the match begins
    std::vector<int> allyList;
    std::shared_ptr<GSArray> monsters;
};
