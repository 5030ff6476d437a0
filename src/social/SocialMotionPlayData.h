#pragma once
#include "data/tables/social/SocialMotionData.h"
#include "engine/Ref.h"

class SocialmotionAnimation;

/// A social motion as one of its participants plays it.
struct SocialMotionPlayData {
    const SocialMotionData* m_Data = nullptr;
    Ref<SocialmotionAnimation> m_SocialMotionAnimation;
    int m_nCatserCid = 0, m_nTargetCid = 0, m_nPlayTargetCid = 0; // who started it, the partner, and which one this is
    E_SOCIAL_MOTION_PLAY_TYPE m_ePlayType = E_SOCIAL_MOTION_PLAY_TYPE::MAIN;
    int m_nDirection = 1;

    bool m_bIsCasterPlay() const { return m_nPlayTargetCid == m_nCatserCid; }
};
