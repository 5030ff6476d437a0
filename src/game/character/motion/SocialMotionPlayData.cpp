#include "game/character/motion/SocialMotionPlayData.h"

#include "engine/SceneObject.h"
#include "game/character/model/animation/SocialmotionAnimation.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"

using Play = std::shared_ptr<SocialMotionPlayData>;

Play SocialMotionPlayData::Make(int nSocialMotionId, int nCasterCid, int nTargetCid, int nPlayTargetCid,
                                E_SOCIAL_MOTION_PLAY_TYPE ePlayType, int nDirection, Vector3 vPlayPos, bool bChange) {
    const SocialMotionData* motion = SocialMotionDataManager::Instance()->GetSocialMotionDataById(nSocialMotionId);
    if (!motion) return std::make_shared<SocialMotionPlayData>();
    const Play play = std::make_shared<SocialMotionPlayData>(SocialMotionPlayData{
        motion, nullptr, nCasterCid, nTargetCid, nPlayTargetCid, ePlayType, nDirection, vPlayPos, bChange});
    play->m_bLoop = motion->GetLoopAnimation(ePlayType) == E_SOCIAL_MOTION_LOOP_TYPE::LOOP;
    const auto characters = CharacterManager::Instance();
    if (const auto own = characters->CurrentUserCharacterData()) play->m_nPlayerCid = own->CID;
    if (play->IsDuoMain()) play->m_nPlayPartnerCid = play->m_bIsCasterPlay() ? nTargetCid : nCasterCid;
    if (const auto partner = characters->GetPlayerCharacterInit(play->m_nPlayPartnerCid))
        play->PartnerSocialMotion = partner->playerSocialMotion;
    return play;
}

void SocialMotionPlayData::Init_SocialMotionAnimation(const Play& play) {
    play->m_SocialMotionAnimation = SceneObject::Create("SocialmotionAnimation")->Add<SocialmotionAnimation>();
    play->m_SocialMotionAnimation->Init(play);
}

void SocialMotionPlayData::Destroy() {
    if (const auto player = std::exchange(m_SocialMotionAnimation, nullptr)) player->Destroy();
}
