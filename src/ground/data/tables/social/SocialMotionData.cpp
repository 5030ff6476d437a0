/*
 * Derives how an emote plays from its id range, the project type and the phase of play.
 */
#include "ground/data/tables/social/SocialMotionData.h"

#include "ground/core/edition/Project.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"

using enum E_SOCIAL_MOTION_INTERACTION_TYPE;
using enum E_SOCIAL_MOTION_LOOP_TYPE;

bool SocialMotionData::m_bHasMotion() const { return SocialMotionDataManager::Instance()->HasSocialMotion(id); }

E_SOCIAL_MOTION_INTERACTION_TYPE SocialMotionData::m_eInteractionType() const {
    return (id >= 10001 && id <= 25000) || id > 30000 ? DUO : SOLO;
}

E_SOCIAL_MOTION_LOOP_TYPE SocialMotionData::m_eLoopType() const {
    // This range loops in every project, while ids above 30000 loop only outside the two projects
    // below.
    if (id >= 5000 && id <= 8999) return LOOP;
    if (Project::ContainProjectType(ProjectType::Castor_Global, ProjectType::Halden_Japan)) return ONCE;
    return id > 30000 ? LOOP : ONCE;
}

E_SOCIAL_MOTION_LOOP_TYPE SocialMotionData::GetLoopAnimation(E_SOCIAL_MOTION_PLAY_TYPE ePlayType) const {
    // A duo's waiting clip loops even if its main clip doesn't: id 10001 gives LOOP for WAIT and
    // ONCE for MAIN.
    return ePlayType == E_SOCIAL_MOTION_PLAY_TYPE::WAIT && m_eInteractionType() == DUO ? LOOP : m_eLoopType();
}

std::string SocialMotionData::GetAnimationString(E_SOCIAL_MOTION_PLAY_TYPE ePlayType, bool bPlayerSelf) const {
    using enum E_SOCIAL_MOTION_PLAY_TYPE;
    switch (ePlayType) {
    case WAIT: return social_file_interidle;
    // A solo motion has no partner, so the caster's clip is used whatever bPlayerSelf says.
    case MAIN: return bPlayerSelf || m_eInteractionType() == SOLO ? social_file_main : social_file_sub;
    }
    return "";
}
