/*
 * Asks the server to change the hero's job and applies the answer to the game's state.
 * RequestJobAdvance remembers which hero asked, TakeJob reads the reply and then updates job, gift
 * notice, skills and stats, and the window gets its own callback through the guard. A push about
 * another player's job takes a separate, much shorter path that only updates that player's data.
 */
#include "features/growth/job/JobCommands.h"

#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/FieldPush.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/skills/SkillTreeManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"

static constexpr int GiftText = 262913;

static void TellOfGift(JobBaseType job) {
    using enum E_SHORTCUT_ORDER_TYPE;
    // marks for the gift, the unequipped items, and the skills to learn again
    for (const auto entry : {MAIL, ITEM, SKILLTREE})
        InducingObject::StartInducing(entry);
    WindowAnswers::ShowItems(GiftData(static_cast<uint8_t>(BasisType::CHANGE_JOB_GIFT_TYPE->GetInt()),
                                      BasisType::CHANGE_JOB_ITEM_ID->GetInt(), 1),
                             FilledText(GiftText, {{"{job_name}", Constants::GetItemJobText(static_cast<int>(job))}}),
                             3);
}

/// Reads the whole reply before changing anything.
static void TakeJob(int cid, JobBaseType job, const Record& reply) {
    const SkillLevels levels = SkillLevels::Read(*reply, {"c1", "c2", "c3"});
    const RecordReader read("job change", *reply);
    // the player has changed heroes; the hero with this cid gets the new job at its next join
    if (!IsOwnCharacter(cid)) return;
    SkillTreeManager& skills = *SkillTreeManager::Instance();
    // Key "5" is optional. Without it the hero gets the maximum that the skill manager holds at
    // this moment.
    const int points = read.Has("5") ? read.Get<int>("5") : skills.m_nSkillEnchantMaxPoint;
    OwnData().SetJob(job);
    TellOfGift(job);
    skills.m_nSkillLevelInfoList = levels;
    skills.SetSkillEnchantPoint(points);
    skills.ResetSkillTree();
    // The stats are recalculated only now, when the job, skill levels and points are all the new
    // ones.
    CharacterManager::Instance()->CalculateStat();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CONGRATULATION);
}

void JobCommands::RequestJobAdvance(RequestGuard& guard, JobBaseType targetJobType,
                                    std::function<void(const RequestGuard::Answer&)> toWindow) {
    const auto own = FindOwnData();
    // Without own data nothing is sent, and toWindow is not called either.
    if (!own) return;
    // The CID is copied when the request is made, so TakeJob can compare it with the hero being
    // played when the reply arrives.
    guard.Ask(Protocol::REQUEST_CHANGE_JOB, Keys({{"1", static_cast<uint8_t>(targetJobType)}}),
              [cid = own->CID, targetJobType](const Record& reply) { TakeJob(cid, targetJobType, reply); },
              std::move(toWindow));
}

FIELD_PUSH(REQUEST_CHANGE_JOB, OnOtherPlayerJobAdvance) {
    const int cid = push->GetInt("1"), job = push->GetInt("2");
    if (IsOwnCharacter(cid)) return; // handled by the reply to the request
    // A player without a character object here is skipped.
    if (const auto other = CharacterManager::Instance()->GetPlayerCharacterInit(cid))
        other->userCharacterData->SetJob(JobBaseType{job});
}
