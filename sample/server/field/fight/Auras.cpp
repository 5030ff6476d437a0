#include "sample/server/field/fight/Auras.h"

#include "ground/data/tables/skills/SkillData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/growth/LearnedSkills.h"

template <> inline constexpr auto rowKey<SkillData> = &SkillData::skill_id;

namespace {

struct Aura {
    const SkillData* skill = nullptr;
};

std::shared_ptr<GSArray> GiveItsBuffs(Room& room, OwnedCharacter& bearer, const SkillData& aura) {
    DamageList list;
    for (const int buff : {aura.skill_buff_id1, aura.skill_buff_id2})
        Fighter(room, bearer).Give(buff, list, Buffs::UntilSwitchedOff);
    return list.entries;
}

/// Returns the previous aura.
const SkillData* Switch(OwnedCharacter& bearer, const SkillData* aura) {
    const SkillData* old = std::exchange(bearer.Of<Aura>().skill, aura);
    if (old)
        for (const int buff : {old->skill_buff_id1, old->skill_buff_id2}) bearer.Of<Buffs>().SwitchOff(buff);
    return old;
}

} // namespace

void EndLostAura(User& user) {
    OwnedCharacter& bearer = PlayedBy(user);
    const SkillData* aura = bearer.Of<Aura>().skill;
    if (!aura) return;
    const LearnedSkills& skills = LearnedSkills::Of(bearer);
    for (int slot = 0; slot < std::ssize(skills.slots); slot++)
        if (const SkillData* held = SampleTable<&SkillData::skill_id>().Find(skills.SkillIn(slot)))
            if (held->skill_group == aura->skill_group) return; // the same aura, perhaps at another level
    Switch(bearer, nullptr);
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::RESULT_AURA_SKILL, Keys({{"1", bearer.cid}, {"2", aura->skill_id}, {"4", false}}));
}

COMMAND(REQUEST_AURA_SKILL) {
    Room& room = Room::Of(user);
    OwnedCharacter& bearer = PlayedBy(user);
    const int id = request.GetInt("1");
    const SkillData* wanted = SampleTable<&SkillData::skill_id>().Find(id);
    if (id != 0 && (!wanted || wanted->eSkillType() != SkillType::AURA_SKILL))
        return user.Send(Protocol::REQUEST_AURA_SKILL, Keys({{"0", ResultCode::NOT_EXISTS->Key}}));

    const SkillData* old = Switch(bearer, wanted);
    const Room::Message result = Keys({{"1", bearer.cid}, {"2", old && !wanted ? old->skill_id : id}, {"4", id != 0}});
    if (wanted) result->PutGSArray("3", GiveItsBuffs(room, bearer, *wanted));
    if (wanted && old) result->PutInt("5", old->skill_id);
    room.Tell(Protocol::RESULT_AURA_SKILL, result);
}

ON_FIELD(Join, TellOfTheAura) {
    OwnedCharacter& bearer = PlayedBy(user);
    const SkillData* aura = bearer.Of<Aura>().skill;
    if (!aura) return;
    message.PutInt("a1", aura->skill_id);
    message.PutGSArray("ar", GiveItsBuffs(Room::OfMap(user.world, bearer.map, ChannelOf(user)), bearer, *aura));
}
