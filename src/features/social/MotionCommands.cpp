#include "features/social/MotionCommands.h"

// Social motions go through the server, so that all on the map see the same.
#include "engine/Pending.h"
#include "engine/SceneObject.h"
#include "features/social/SocialMotionPlayData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/field/FieldPush.h"
#include "game/world/grid/MapGrid.h"
#include "ground/data/tables/constants/SocialValues.h"

using enum E_SOCIAL_MOTION_PLAY_TYPE;
using Entries = std::vector<GSObject::Entry>;

static Ref<PlayerCharacterInit> InField(int cid) { return CharacterManager::Instance()->GetPlayerCharacterInit(cid); }

void MotionCommands::Send_SNS_MOTION(int16_t motionId) {
    Protocol::REQUEST_SNS_MOTION->Send(std::make_shared<GSObject>(Entries{{"1", motionId}}));
}

void MotionCommands::Send_DUO_SNS_MOTION(int16_t motionId, int casterCid) {
    Protocol::REQUEST_DUO_SNS_MOTION->Send(std::make_shared<GSObject>(Entries{{"1", motionId}, {"2", casterCid}}));
}

static void PlaySocialMotion(const std::shared_ptr<SocialMotionPlayData>& play) {
    const auto character = InField(play->m_nPlayTargetCid);
    if (!character || !play->m_Data || !play->m_Data->CheckAvaliable(character->userCharacterData->Gender)) return;
    PlayerSocialMotion& motion = *character->playerSocialMotion;
    if (!play->m_bChange) motion.PlaySocialMotion(play);
    else if (!motion.m_NowPlayData || !motion.m_NowPlayData->IsDuoMain()) motion.ChangeSocialMotion(play);
}

FIELD_RESULT(REQUEST_SNS_MOTION, OnRequest_SNS_MOTION) {
    if (!isSuccess || push->ContainsKey("2")) PENDING("motion items and their slot");
    if (!isSuccess) return;
    constexpr int lastBasicMotion = 9999;
    const int id = push->GetShort("1"), cid = push->GetInt("c");
    if (const auto character = InField(cid))
        PlaySocialMotion(SocialMotionPlayData::Make(id, cid, -1, cid, id > lastBasicMotion ? WAIT : MAIN,
                                                    character->characterState->facingDirection, {}, false));
}

// The one who joins is put beside the other, on the side where it stands.
FIELD_PUSH(REQUEST_DUO_SNS_MOTION, OnRequest_DUO_SNS_MOTION) {
    const int id = push->GetShort("1"), casterCid = push->GetInt("2"), partnerCid = push->GetInt("3");
    const auto caster = InField(casterCid), partner = InField(partnerCid);
    if (!caster || !partner || caster == partner) return;
    const int side = caster->characterState->nextX > partner->characterState->nextX ? -1 : 1;
    const float apart = static_cast<float>(side * Constants::D_SOCIALMOTION_INTERACTION_RANGE) * MapGrid::tileWidth;
    const Vector3 beside = caster->Object().Position() + Vector3{apart, 0, 0};
    PlaySocialMotion(SocialMotionPlayData::Make(id, casterCid, partnerCid, casterCid, MAIN, side, {}, true));
    PlaySocialMotion(SocialMotionPlayData::Make(id, casterCid, partnerCid, partnerCid, MAIN, -side, beside, true));
}
