/*
 * Announces the course of a social motion through signals that pass on its play data.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

class PlayerCharacterInit;
struct SocialMotionPlayData;

/// Starts and ends the social motions of a player's character.
class PlayerSocialMotion : public Component {
public:
    // The pointer arrives by reference; a listener that needs the data later must copy it to keep
    // it alive.
    Signal<const std::shared_ptr<SocialMotionPlayData>&> m_OnPlaySocialMotion, m_OnChangeSocialMotion,
        m_OnFinishSocialMotion, m_OnStoppedSocialMotion;
    // The second argument is a callback, and calling an empty std::function throws.
    Signal<const std::shared_ptr<SocialMotionPlayData>&, const std::function<void()>&> m_OnShowSocialMotionEffect;
    Signal<const std::shared_ptr<SocialMotionPlayData>&> m_OnHideSocialMotionEffect;
    Signal<> m_OnCheckStopMotion;

    void CheckFinishSocialMotion() { PENDING("ending social motions"); }
    void SetupEvents(const Ref<PlayerCharacterInit>& root) { PENDING("social motions"); }
    std::shared_ptr<SocialMotionPlayData> m_NowPlayData; // none while nothing plays
};
