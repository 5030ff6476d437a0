#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class PlayerCharacterInit;
struct SocialMotionData;
struct SocialMotionPlayData;

/// Starts and ends the social motions of a player's character, alone or with a partner. Its other components show them.
class PlayerSocialMotion : public Component {
public:
    using Play = std::shared_ptr<SocialMotionPlayData>;
    using OnSlot = std::function<void()>;

    Play m_NowPlayData; // none while nothing plays
    Signal<const Play&> m_OnPlaySocialMotion, m_OnFinishSocialMotion;
    Signal<const Play&> m_OnStoppedSocialMotion;                   // null where it was a scripted motion
    Signal<const Play&, const OnSlot&> m_OnShowSocialMotionEffect; // with what a touch of the bubble calls
    Signal<const Play&> m_OnHideSocialMotionEffect;
    Signal<> m_OnCheckStopMotion; // a scripted motion is to stop

    void SetupEvents(const Ref<PlayerCharacterInit>& root);

    bool CanPlaySocialMotion() const;
    /// The player's choice. With a request it plays for all once the server has told it, else at once and only here.
    void PlaySocialMotion(const SocialMotionData* data, bool bForced, bool bRequest);
    void PlaySocialMotion(Play record);
    void ChangeSocialMotion(Play record); // in place of what plays
    void StopSocialMotion();
    void CheckFinishSocialMotion(); // its clips are through
    void SetupStopEvents();         // from now on a move, a hit or a fight ends the motion

    /// This character's bubble was touched: the own character joins its motion, after walking there if need be.
    void OnClickSlot();
    static bool CheckCanPlayDuo(const PlayerCharacterInit& target, const PlayerCharacterInit& own);

    void OnDestroy() override { DropRecord(); }

private:
    void CheckStopSocialMotion(); // the partner's too
    void End(const Signal<const Play&>& event);
    void DropRecord();
    void CheckPartnerLoop();
    void WalkTo(PlayerCharacterInit& own);
    void OnArriveEvent();
    void OnExitFieldMap(int cid);

    Ref<PlayerCharacterInit> m_Player;
    std::unique_ptr<Handlers> stopEvents, arrival;
    bool m_bIsFinished = false;
    bool m_bIsLoopCheck = false; // it waits for the partner to end the loop too
    const SocialMotionData* m_TargetMotionData = nullptr;
};

/// Whether the playing character is at a motion; then the player is told that this doesn't go together.
bool IsKeptByMotion();
