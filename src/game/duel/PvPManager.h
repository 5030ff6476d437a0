#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <map>
#include <memory>

class DuelInfo;
class UserCharacterData;

/// The player who is challenged to a duel, or who sent the challenge.
struct SimplePlayerInfo {
    int uid = 0, cid = 0;
    std::string name;
    int roomIndex = 0;
    std::string accountKey; // for a received challenge: the server's key for it

    SimplePlayerInfo() = default;
    SimplePlayerInfo(int uid, int cid, std::string name, int roomIndex, std::string accountKey);
    SimplePlayerInfo(const UserCharacterData& player);
};

/// Duels in the field and in houses: sends and answers challenges, and knows all duels on this map.
class PvPManager : public SingletonGameObject<PvPManager> {
public:
    Signal<> OnMyDuelReadyToStart, OnMyDuelStart, OnMyDuelEnd; // the hero's own duel: countdown, start and end
    // a challenge is over, because its sender has challenged again or is in a duel; passes the sender's cid
    Signal<int> OnChallengeOver;

    static bool EnableDuel();          // whether the settings allow duels
    static bool CheckAvailableScene(); // true only in the field and in houses, outside the main tutorial
    bool isPlayingDuel(int cid) const; // also true during the countdown
    bool isThisClientPlayingDuel() const;
    bool IsCountingDown() const; // whether the countdown to the player's own duel is running

    void ChallengeToDuel(const SimplePlayerInfo& info);
    void AccpetDuel(const SimplePlayerInfo& info);
    void DeclineDuel(const SimplePlayerInfo& info);
    void StopDuel(); // asks the player whether to give up

    // Called when the server pushes these events.
    void StartDuel(int challengerCid, int championCid);
    void OnDeclined(int cid);
    void OnGivenUp(int loserCid, int winnerCid);

    void OnStart() override;

private:
    void AbandonAll();                    // call when the player leaves the scene
    std::shared_ptr<DuelInfo> myDuelInfo; // the player's last duel; null before the first
    std::map<std::string, std::shared_ptr<DuelInfo>> duelInfoMap;
    PerHero<std::map<int, std::string>> challenged; // names of challenged players who haven't declined, by cid
};
