#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class PlayerCharacterInit;
struct SocialMotionData;
struct SocialMotionPlayData;

/// Starts and ends the social motions of a player's character, alone or with a partner. Other components show them.
class PlayerSocialMotion : public Component {
public:
    using Play = std::shared_ptr<SocialMotionPlayData>;
    using OnSlot = std::function<void()>;

    Play m_NowPlayData; // null if no motion is playing
    Signal<const Play&> m_OnPlaySocialMotion, m_OnFinishSocialMotion;
    Signal<const Play&> m_OnStoppedSocialMotion; // passes null for a scripted motion
    // also passes the function to call when the bubble is tapped
    Signal<const Play&, const OnSlot&> m_OnShowSocialMotionEffect;
    Signal<const Play&> m_OnHideSocialMotionEffect;
    Signal<> m_OnCheckStopMotion; // raised when a scripted motion must stop

    void SetupEvents(const Ref<PlayerCharacterInit>& root);

    bool CanPlaySocialMotion() const;
    /// Plays a motion that the player chose. With `bRequest`, it starts when the server has announced it to all
    /// players; otherwise it starts immediately, and only on this device.
    void PlaySocialMotion(const SocialMotionData* data, bool bForced, bool bRequest);
    void PlaySocialMotion(Play record);
    void ChangeSocialMotion(Play record); // replaces the current motion
    void StopSocialMotion();
    void CheckFinishSocialMotion(); // call when the animations have ended
    void SetupStopEvents();         // from now on, moving, a hit or a fight ends the motion

    /// Call when the player has tapped this character's bubble: the hero joins the motion, after walking there if
    /// necessary.
    void OnClickSlot();
    static bool CheckCanPlayDuo(const PlayerCharacterInit& target, const PlayerCharacterInit& own);

    void OnDestroy() override { DropRecord(); }

private:
    void CheckStopSocialMotion(); // also stops the partner's motion
    void End(const Signal<const Play&>& event);
    void DropRecord();
    void CheckPartnerLoop();
    void WalkTo(PlayerCharacterInit& own);
    void OnArriveEvent();
    void OnExitFieldMap(int cid);

    Ref<PlayerCharacterInit> m_Player;
    std::unique_ptr<Handlers> stopEvents, arrival;
    bool m_bIsFinished = false;
    bool m_bIsLoopCheck = false; // true while waiting for the partner to finish the motion, too
    const SocialMotionData* m_TargetMotionData = nullptr;
};

/// Whether the hero is playing a social motion. If so, tells the player that the action isn't possible now.
bool IsKeptByMotion();
