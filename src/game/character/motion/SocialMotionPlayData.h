#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"
#include "ground/data/tables/social/SocialMotionData.h"

class PlayerSocialMotion;
class SocialmotionAnimation;

/// A social motion, as played by one of its participants. A cid of -1 means nobody.
struct SocialMotionPlayData {
    /// m_Data is null if the table has no such id.
    static std::shared_ptr<SocialMotionPlayData> Make(int nSocialMotionId, int nCasterCid, int nTargetCid,
                                                      int nPlayTargetCid, E_SOCIAL_MOTION_PLAY_TYPE ePlayType,
                                                      int nDirection, Vector3 vPlayPos, bool bChange);

    const SocialMotionData* m_Data = nullptr;
    Ref<SocialmotionAnimation> m_SocialMotionAnimation;
    int m_nCatserCid = -1, m_nTargetCid = -1,
        m_nPlayTargetCid = -1; // the players who started the motion, who joined, and who plays this record
    E_SOCIAL_MOTION_PLAY_TYPE m_ePlayType = E_SOCIAL_MOTION_PLAY_TYPE::MAIN;
    int m_nDirection = 1;
    Vector3 m_vPlayPos{};   // world position; zero means the character's position
    bool m_bChange = false; // if true, this motion replaces the current one
    bool m_bLoop = false;
    int m_nPlayerCid = -1;      // the hero's cid
    int m_nPlayPartnerCid = -1; // the other player's cid, once both play together
    Ref<PlayerSocialMotion> PartnerSocialMotion{};

    bool m_bIsCasterPlay() const { return m_nCatserCid == m_nPlayTargetCid; }
    bool m_bIsCasterClient() const { return m_nCatserCid == m_nPlayerCid; }
    bool m_bIsTargetClient() const { return m_nTargetCid == m_nPlayerCid; }
    bool IsDuo() const { return m_Data->m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::DUO; }
    bool IsDuoMain() const { return IsDuo() && m_ePlayType == E_SOCIAL_MOTION_PLAY_TYPE::MAIN; }

    // Creates the object that plays the animations.
    static void Init_SocialMotionAnimation(const std::shared_ptr<SocialMotionPlayData>& play);
    void Destroy();
};
