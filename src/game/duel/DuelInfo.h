#pragma once
#include "engine/Signal.h"

#include <memory>
#include <string>

/// A duel between two players, as this client sees it: a countdown of three seconds, then a fight until one wins. Only
/// the player's own duel changes whom the hero can hit.
class DuelInfo : public Mortal, public std::enable_shared_from_this<DuelInfo> {
public:
    enum class E_DUEL_STATE : int { NONE = 0, PLAYING = 1 };
    E_DUEL_STATE eDuelState = E_DUEL_STATE::NONE;
    int challengerCid = 0, championCid = 0;
    std::string challengerName, championName; // empty if that player isn't on this map
    bool isMyDuel = false;
    int targetCid = 0; // the opponent; only set in the player's own duel
    std::string key = KeyOf(0, 0);

    Signal<int> OnDuelReadyToStart; // passes the challenger's cid
    Signal<const DuelInfo&> OnDuelStart, OnDuelEnd;

    static std::string KeyOf(int challengerCid, int championCid);
    void StartDuel(int newChallengerCid, int newChampionCid);
    void EndDuel(int winnerCid); // has no effect if called again
    void Abandon();              // ends the duel without a winner
    bool CountsDown() const { return running && eDuelState == E_DUEL_STATE::NONE; }
    bool Has(int cid) const { return cid == challengerCid || cid == championCid; }

private:
    void Begin();
    void SetupEndEvents();
    void EnableHits(bool on) const;
    void Finish();
    int OpponentOf(int cid) const { return cid == challengerCid ? championCid : challengerCid; }

    std::unique_ptr<Handlers> running; // null unless the duel is running; owns its event handlers
};
