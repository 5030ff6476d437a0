#include "ground/data/tables/constants/Limits.h"
#include "ground/data/tables/jobs/JobBaseData.h"
#include "ground/data/tables/sets/JobType.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Auras.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/items/Wearing.h"

static void Send(User& user, GiftData gift) {
    constexpr int tobin = 100932, thanks = 100933;
    gift.whois_id = tobin;
    gift.contents_id = thanks;
    SendLetter(user.world, *user.account, gift);
}

COMMAND(REQUEST_CHANGE_JOB) {
    OwnedCharacter& character = PlayedBy(user);
    const uint8_t target = request.GetByte("1");
    const JobType &now = *JobType::GetJobType(JobBaseType{character.job}),
                  *next = JobType::GetJobType(JobBaseType{target});
    if (character.level < Constants::SecondJobAdvanceLevel) throw Refused{ResultCode::LEVEL_CUT};
    if (!next || !std::ranges::count(now.advanceJobSet, next->Key)) throw Refused{ResultCode::NOT_VALUE};

    character.job = target;
    for (const ITEM_POS place : {ITEM_POS::WEAPON, ITEM_POS::SHIELD}) TakeOff(character, place);
    character.hp = std::min(character.hp, character.MaxHp());
    LearnedSkills& skills = LearnedSkills::Of(character);
    skills.Forget(target);
    EndLostAura(user);

    Send(user, GiftData(static_cast<uint8_t>(Basis(BasisType::CHANGE_JOB_GIFT_TYPE)),
                        Basis(BasisType::CHANGE_JOB_ITEM_ID), 1));
    if (next->primaryWeaponSet != now.primaryWeaponSet) // otherwise the hero would have no weapon for the new job
        Send(user, GiftData(E_GIFT_TYPE::ITEM, SampleTable<&JobBaseData::job>().Find(target)->base_weapon, 1));

    reply.PutInt("1", character.cid);
    reply.PutInt("2", target);
    for (const int page : {1, 2, 3}) reply.PutByteArray("c" + std::to_string(page), skills.Page(page));
    reply.PutInt("5", skills.enchantPoints);
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::REQUEST_CHANGE_JOB, Keys({{"1", character.cid}, {"2", int{target}}}), &user);
}
