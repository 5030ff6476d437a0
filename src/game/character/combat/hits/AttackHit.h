#pragma once
#include "engine/Signal.h"

#include <string>

struct AttackTimeData;
struct AttackTimeDataGroup;
struct PlayerAttackGroup;

/// A future event of an attack.
struct AttackEventData {
    const AttackTimeData* timeData;
    double executeTime; // game time
    bool CanExecute() const;
};

/// The timeline of one use of an attack. It runs to its last event, even if another attack starts before that.
struct AttackHit {
    /// The timeline starts immediately. If `events` is null, the timeline has no events.
    AttackHit(const AttackTimeDataGroup* events, std::shared_ptr<PlayerAttackGroup> group, int step);

    std::shared_ptr<PlayerAttackGroup> attackGroup;
    int skill_id;
    int normalAttackCounter; // the step of a basic attack; 0 for a skill
    int suid;
    std::string key; // unique for each use

    std::vector<AttackEventData> eventList;
    int attackCounter = 0, eventCounter = 0; // number of hit checks made, and number of events that required a check
    bool CanAttackConnect = false;           // true if the combo can continue
    double attackConnectTime = 0;            // game time from which the combo can continue
    Signal<const AttackHit&> OnDestroy;

    int totalAttackCount() const;
    bool ValidAttackCount() const { return attackCounter < totalAttackCount(); }
    bool IsDead() const { return eventList.empty(); }
    std::string ToString() const;
};

/// Plays one character's timelines.
class AttackHitManager {
public:
    Signal<AttackHit&> OnCheckHit, OnDoHit, OnCheckAndDoHit, OnAttackContinue, OnSkillConnect;

    std::shared_ptr<AttackHit> CreateHit(const AttackTimeDataGroup* events, std::shared_ptr<PlayerAttackGroup> group,
                                         int normalAttackCounter);
    void Update();                 // handlers called here may create and destroy timelines
    void DestroyHit(int skill_id); // destroys the oldest timeline of that skill
    void DestroyAllHit();
    ~AttackHitManager() { DestroyAllHit(); }

private:
    void Advance(AttackHit& hit);
    void Destroy(std::shared_ptr<AttackHit> hit);
    std::vector<std::shared_ptr<AttackHit>> attackHitList;
};
