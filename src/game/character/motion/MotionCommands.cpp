#include "game/character/motion/MotionCommands.h"

#include "engine/SceneObject.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/hub/FieldPush.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/net/NetworkManager.h"
#include "user/character/OwnData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

using enum E_SOCIAL_MOTION_PLAY_TYPE;

static Ref<PlayerCharacterInit> InField(int cid) { return CharacterManager::Instance()->GetPlayerCharacterInit(cid); }

void MotionCommands::Send_SNS_MOTION(int16_t motionId) { Protocol::REQUEST_SNS_MOTION->Send(Keys({{"1", motionId}})); }

void MotionCommands::Send_DUO_SNS_MOTION(int16_t motionId, int casterCid) {
    Protocol::REQUEST_DUO_SNS_MOTION->Send(Keys({{"1", motionId}, {"2", casterCid}}));
}

void MotionCommands::WithOwnedMotions(std::function<void()> then) {
    if (!SocialMotionDataManager::Instance()->m_bNeedToUpdate) return then();
    Protocol::REQUEST_SNS_MOTION_LIST->Send([then](bool isSuccess, const Record&, const ResultCode*) {
        if (isSuccess) then(); // the push handler below has already stored the list
    });
}

FIELD_PUSH(REQUEST_SNS_MOTION_LIST, OnRequest_SNS_MOTION_LIST) {
    const std::vector<int16_t> ids = push->GetShortArray("1");
    SocialMotionDataManager::Instance()->UpdateSocialMotionList({ids.begin(), ids.end()});
}

static void PlaySocialMotion(const std::shared_ptr<SocialMotionPlayData>& play) {
    const auto character = InField(play->m_nPlayTargetCid);
    if (!character || !play->m_Data || !play->m_Data->CheckAvaliable(character->userCharacterData->Gender)) return;
    PlayerSocialMotion& motion = *character->playerSocialMotion;
    if (!play->m_bChange) motion.PlaySocialMotion(play);
    else if (!motion.m_NowPlayData || !motion.m_NowPlayData->IsDuoMain()) motion.ChangeSocialMotion(play);
}

/// Uses up the item of the hero's motion. The server sends the item's serial number with the motion.
static void UseUpItem(int64_t serial) {
    const auto own = FindOwnData();
    if (const auto item = own ? own->CharItemInfo.GetUserItemByTempKey(serial) : nullptr)
        item->ItemConsumer->ForcedUse(1);
}

/// Whether the message had to wait while a map was loading: the hero has moved on to another map.
static bool IsFromLastMap(const Record& push) { return NetworkManager::GetProtocolDelayedTime(push) > 0; }

FIELD_PUSH(REQUEST_SNS_MOTION, OnRequest_SNS_MOTION) {
    constexpr int lastBasicMotion = 9999;
    const int id = push->GetShort("1"), cid = push->GetInt("c");
    if (push->ContainsKey("2") && IsOwnCharacter(cid)) UseUpItem(push->GetLong("2"));
    if (IsFromLastMap(push)) return;
    if (const auto character = InField(cid))
        PlaySocialMotion(SocialMotionPlayData::Make(id, cid, -1, cid, id > lastBasicMotion ? WAIT : MAIN,
                                                    character->characterState->facingDirection, {}, false));
}

// The partner who joins is placed next to the caster, on the side from which the partner comes.
FIELD_PUSH(REQUEST_DUO_SNS_MOTION, OnRequest_DUO_SNS_MOTION) {
    const int id = push->GetShort("1"), casterCid = push->GetInt("2"), partnerCid = push->GetInt("3");
    const auto caster = InField(casterCid), partner = InField(partnerCid);
    if (!caster || !partner || caster == partner || IsFromLastMap(push)) return;
    const auto joined = caster->playerSocialMotion->m_NowPlayData;
    // a third player has joined too late
    if (joined && joined->IsDuoMain() && joined->m_nPlayPartnerCid != partnerCid) return;
    const int side = caster->characterState->nextX > partner->characterState->nextX ? -1 : 1;
    const float apart = static_cast<float>(side * Constants::D_SOCIALMOTION_INTERACTION_RANGE) * MapGrid::tileWidth;
    const Vector3 beside = caster->Object().Position() + Vector3{apart, 0, 0};
    PlaySocialMotion(SocialMotionPlayData::Make(id, casterCid, partnerCid, casterCid, MAIN, side, {}, true));
    PlaySocialMotion(SocialMotionPlayData::Make(id, casterCid, partnerCid, partnerCid, MAIN, -side, beside, true));
}
