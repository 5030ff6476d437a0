#include "features/growth/job/AttackBonus.h"
#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/tables/jobs/JobBaseData.h"
#include "ground/data/tables/skills/BuffData.h"
#include "ground/data/tables/skills/SkillData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/dungeon/PartyRuns.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/field/fight/PetAdvantage.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/pvp/ArenaSeason.h"
#include "sample/server/pvp/Enmity.h"
#include "sample/server/pvp/Match.h"
#include "sample/server/shop/Charge.h"

#include <set>

// Clients track energy and cooldowns themselves, and choose their targets. The server calculates the results.

namespace {

enum BlowKind : uint8_t { Basic = 0, JobSkill = 1, PetSkill = 2, ChargeSkill = 3 };
constexpr int petSlots = 3, jobSlots = 3;
constexpr int jobIndex = 3, chargeIndex = 4; // the index of a skill is its pet's slot, or one of these

struct CoolTimes {
    std::array<long long, petSlots + jobSlots> readyAt{}; // the pets' slots, then the job's skills
};

struct Fever {
    int gauge = 0;
    long long endsAt = 0;
};

/// When the buffs of a trained basic attack are available again.
struct TrainedBuffs {
    std::map<int, long long> readyAt;
};

/// The training of the basic attack by job experience; null before the first step.
const AttackEnchant* TrainingOf(const OwnedCharacter& character) {
    const AttackEnchant* reached = nullptr;
    for (const AttackEnchant& step : SampleTable<&AttackEnchant::job>().All(character.job))
        if (step.job_exp <= character.jobExp && (!reached || step.job_exp > reached->job_exp)) reached = &step;
    return reached;
}

const SkillData* Skill(int id) { return SampleTable<&SkillData::skill_id>().Find(id); }

/// The channelled skill of the character's job, which doesn't depend on the weapon; null if it has none.
const SkillData* ChannelledSkill(const OwnedCharacter& character) {
    for (const SkillData& skill : SampleTable<&SkillData::skill_id>().Rows())
        if (skill.IsChargeSkill() && skill.item_job == character.job) return &skill;
    return nullptr;
}

/// Tells only the sender, whose client then cancels the attack.
[[noreturn]] void Refuse(User& user, const Protocol* command, const ResultCode* code) {
    user.Send(command, Keys({{"0", code->Key}}));
    throw NoAnswer{};
}

/// The sender's character, if it can fight. The client may not know yet that it died or changed maps.
OwnedCharacter& Able(User& user) {
    if (!Room::Find(user) || PlayedBy(user).hp <= 0) throw NoAnswer{};
    return PlayedBy(user);
}

/// One use of a skill. The client identifies it by slot or by id.
struct Use {
    Use(User& user, const Protocol* command, BlowKind kind, int baseId) : kind(kind) {
        OwnedCharacter& character = Able(user);
        if (kind == PetSkill) {
            for (const OwnedPet& pet : Belongings::Of(user).pets)
                if (pet.cid == character.cid && pet.position - 1 == baseId) {
                    skill = Skill(pet.skill);
                    this->pet = &pet;
                    index = baseId;
                }
        } else if (kind == JobSkill) {
            if (baseId < 0 || baseId >= jobSlots) Refuse(user, command, ResultCode::NOT_EXISTS);
            skill = Skill(LearnedSkills::Of(character).SkillIn(baseId));
            index = jobIndex;
        } else {
            skill = Skill(baseId);
            index = kind == ChargeSkill ? chargeIndex : -1;
        }
        if (!skill) Refuse(user, command, ResultCode::NOT_EXISTS);
        if (kind != PetSkill && kind != JobSkill) return;
        long long& readyAt = character.Of<CoolTimes>().readyAt.at(kind == JobSkill ? petSlots + baseId : baseId);
        if (readyAt <= user.world.Now()) readyAt = user.world.Now() + skill->cooldown_time * 1000;
    }

    BlowKind kind;
    const SkillData* skill = nullptr;
    const OwnedPet* pet = nullptr;
    int index = -1;
};

/// One attack by a character. Rewards are sent after the result, which reports the deaths.
class Blow {
public:
    Blow(User& user, const SkillData& skill, const OwnedPet* pet = nullptr)
        : user(user), skill(skill), pet(pet), isBasic(false) {}
    /// A basic attack. `step` is its step in the combo, from 1, or 0 while jumping.
    Blow(User& user, const SkillData& skill, int step) : user(user), skill(skill), isBasic(true) {
        training = step > 0 ? TrainingOf(character) : nullptr;
        if (training) trained = AttackBonus::Of(*training, step - 1);
    }

    DamageList list;

    void Hit(Monster& monster, int side) {
        Fighter victim(room, monster);
        if (monster.IsAlwaysRunByServer() && !monster.Follows(character.x)) return victim.Evade(list);
        if (victim.Evades(self.accuracy, list)) return Provoke(monster, side);
        const bool isCritical = Chance(room, self.criticalChance);
        const PartyRun* run = PartyRun::Find(user);
        const int plain = run ? std::min(Raw(&monster.kind), run->MostFrom(user)) : Raw(&monster.kind);
        const int raw = isCritical ? plain * self.criticalDamage / 1000 : plain;
        const int dealt =
            victim.Take(raw, self.level, skill.eSkillAttackType() == SkillDamageType::MAGIC, isCritical, list);
        character.Of<RunDeeds>().damage += dealt;
        monster.wounds[character.cid] += dealt;
        HeatUp(isCritical);
        GiveBuffs(victim, true);
        GiveTrained(victim);
        if (monster.hp > 0) return Provoke(monster, side);
        if (monster.IsAnnounced()) ranking = Ranked(monster);
        Monsters::Of(room).Die(monster);
        killed.push_back(&monster);
    }

    /// Hits another player, if the two are enemies here.
    void Hit(User& foe) {
        const Enmity enmity = EnmityOf(user, foe);
        if (enmity == Enmity::None || PlayedBy(foe).hp <= 0) return;
        Fighter victim(room, PlayedBy(foe));
        victim.isInDuel = enmity == Enmity::Duel;
        if (victim.Evades(self.accuracy, list)) return;
        const int before = victim.hp;
        const bool isCritical = Chance(room, self.criticalChance);
        // The rate is meant for the arena, where everyone has more HP.
        const int raw = Raw() * skill.pvp_rate / (victim.isInDuel ? ArenaSeason::HpRate : 1000);
        const int dealt = victim.Take(isCritical ? raw * self.criticalDamage / 1000 : raw, self.level,
                                      skill.eSkillAttackType() == SkillDamageType::MAGIC, isCritical, list);
        if (enmity == Enmity::Match) Match::Of(user)->fighters[character.cid].damage += dealt;
        HeatUp(isCritical);
        if (dealt >= before) beaten.push_back(&foe);
        else {
            GiveBuffs(victim, true);
            GiveTrained(victim);
        }
    }

    void HitPursuers() {
        for (auto& [key, monster] : Monsters::Of(room).all)
            if (monster.target == character.cid && skill.monster_limit > 0) Hit(monster, 1);
    }

    void HelpSelf() {
        if (skill.IsTypeOrSkill({SkillType::HEAL, SkillType::PARTYHEAL, SkillType::AREAHEAL})) self.Heal(Raw(), list);
        GiveBuffs(self, false);
        if (const int combo = pet ? ComboBuffOf(Belongings::Of(user), *pet) : 0) self.Give(combo, list);
    }

    void Tell(const Protocol* command, const Room::Message& result) {
        result->PutGSArray("3", list.entries);
        if (ranking) result->PutGSArray("br", ranking);
        room.Tell(command, result);
        for (const Monster* monster : killed) {
            if (monster->IsFieldBoss()) PayAll(*monster);
            else RewardKill(user, monster->key, monster->kind);
            CountKill(*monster);
        }
        for (User* foe : beaten) Beaten(user, *foe);
    }

private:
    void Provoke(Monster& monster, int side) {
        Monsters::Of(room).Engage(monster, character.cid, character.x + side * 100);
    }

    /// Everyone who helped to kill an announced boss, by damage.
    std::shared_ptr<GSArray> Ranked(const Monster& boss) const {
        std::vector<std::pair<int, int>> fighters(boss.wounds.begin(), boss.wounds.end());
        std::ranges::stable_sort(fighters, std::greater(), &std::pair<int, int>::second);
        const auto rows = std::make_shared<GSArray>();
        for (const auto [cid, damage] : fighters) {
            User* fighter = room.Member(cid);
            if (!fighter) continue;
            rows->AddGSObject(Keys({{"a", static_cast<uint8_t>(rows->Size() + 1)}, {"b", cid}, {"c", damage}}));
        }
        return rows;
    }

    void PayAll(const Monster& boss) const {
        const std::map<int, int> fighters = boss.wounds; // a copy, because rewards can add to it
        for (const auto [cid, damage] : fighters) {
            User* fighter = room.Member(cid);
            if (!fighter) continue;
            RewardKill(*fighter, boss.key, boss.kind, Worth::Feast);
            Happened(*fighter, Deeds::FieldBossKill);
        }
    }

    /// Counts the kill for the goals for which the client counts it.
    void CountKill(const Monster& monster) {
        const PartyRun* run = PartyRun::Find(user);
        if (monster.isOfWave || monster.IsSpawnedByServer()) return;
        if (!monster.isInDungeon) Happened(user, Deeds::MonsterKill);
        else if (run && !run->IsHarvest() && monster.kind.monster_grade == Monster::BossGrade)
            for (User* member : run->Members()) Happened(*member, Deeds::DungeonBossKill);
    }

    int Raw(const MonsterData* victim = nullptr) const {
        int raw = (self.weaponMin + self.weaponMax) / 2;
        raw += raw * trained.damage / 1000;
        if (!isBasic) {
            const int spread = Roll(room, self.weaponMin - self.weaponMax, self.weaponMax - self.weaponMin);
            raw += skill.skill_dam_default + skill.skill_dam_value * skill.skill_dam_value_rate +
                   skill.skill_attack_rate * (self.attack - spread) / 1000;
            if (pet && victim) {
                const PetAdvantage more(Belongings::Of(user), character, *pet, *victim);
                raw += more.flat + more.share * (self.attack - spread) / 1000;
            }
        }
        for (const Figures::Burst& burst : self.bursts)
            if (Chance(room, burst.chance)) raw += burst.damage;
        return std::max(self.buffs.Raised(room.world.Now(), OptionType::BAS_ATK, raw), 1);
    }

    void GiveBuffs(Fighter& to, bool debuffs) {
        for (const int id : {skill.skill_buff_id1, skill.skill_buff_id2}) {
            const BuffData* buff = SampleTable<&BuffData::buff_id>().Find(id);
            if (buff && (buff->buff_iff != 0) == debuffs && Chance(room, skill.buff_prob)) to.Give(id, list);
        }
    }

    void GiveTrained(Fighter& victim) {
        if (!trained.buff) return;
        constexpr int always = 100'000;
        long long& readyAt = character.Of<TrainedBuffs>().readyAt[trained.buff];
        if (room.world.Now() < readyAt || Roll(room, 0, always - 1) >= trained.buffChance) return;
        const int seconds = trained.buff == training->buff_id1 ? training->buff1_cool : training->buff2_cool;
        readyAt = room.world.Now() + seconds * 1000LL;
        (trained.isForTarget ? victim : self).Give(trained.buff, list);
    }

    void HeatUp(bool isCritical) {
        constexpr int full = 500;
        const JobBaseData& job = *SampleTable<&JobBaseData::job>().Find(character.job);
        Fever& fever = character.Of<Fever>();
        if (room.world.Now() < fever.endsAt) return;
        const int gain = isCritical ? job.fever_add_cri : isBasic ? job.fever_add_attack : job.fever_add_skill;
        fever.gauge = std::min(fever.gauge + gain + trained.fever, full);
        list.entries->AddByteArray(Packed(self.target.Head(AttackPacketType::Fever), fever.gauge == full,
                                          static_cast<int16_t>(fever.gauge), int16_t{}, character.cid));
        if (fever.gauge < full) return;
        fever = {0, room.world.Now() + job.fever_time_mili};
        for (const int buff : {job.fever_buff1, job.fever_buff2}) self.Give(buff, list, job.fever_time_mili);
    }

    User& user;
    const SkillData& skill;
    const OwnedPet* const pet = nullptr; // if it is a pet's skill
    const bool isBasic;
    const AttackEnchant* training = nullptr;
    AttackBonus trained{};
    Room& room = Room::Of(user);
    OwnedCharacter& character = PlayedBy(user);
    Fighter self{room, character};
    std::vector<const Monster*> killed;
    std::shared_ptr<GSArray> ranking; // of a killed field boss
    std::vector<User*> beaten;
};

/// Moves the character to where the client says it attacks. Returns 1 if it faces right, or else -1.
int Stand(User& user, const Request& request) {
    ByteArray place(request.GetByteArray("4")->Bytes);
    OwnedCharacter& character = PlayedBy(user);
    EndWalk(user);
    character.x = place.ReadInt();
    character.y = static_cast<int>(-int64_t{place.ReadInt()});
    return place.ReadBool() ? 1 : -1;
}

} // namespace

COMMAND(REQUEST_ATTACK_FIELD_MONSTER) {
    const BlowKind kind{request.GetByte("1")};
    // while a skill is charged, these messages contain no skill or targets
    const bool isTick = kind == ChargeSkill && request.GetInt("2") == 0;
    const SkillData* channel = isTick ? ChannelledSkill(Able(user)) : nullptr;
    const Use use(user, Protocol::REQUEST_ATTACK_FIELD_MONSTER, kind,
                  channel ? channel->skill_id : request.GetInt("2"));
    OwnedCharacter& character = PlayedBy(user);
    const int side = Stand(user, request);

    Blow blow = kind == Basic ? Blow(user, *use.skill, request.GetByte("6")) : Blow(user, *use.skill, use.pet);
    for (const int key : std::set(request.GetIntArray("3").begin(), request.GetIntArray("3").end()))
        if (Monster* monster = Monsters::Of(Room::Of(user)).Living(key)) blow.Hit(*monster, side);
    if (request.ContainsKey("7"))
        for (const int cid : std::set(request.GetIntArray("7").begin(), request.GetIntArray("7").end()))
            if (User* foe = Room::Of(user).Member(cid)) blow.Hit(*foe);
    if (isTick) blow.HitPursuers();
    blow.HelpSelf();
    blow.Tell(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Keys({{"1", use.pet ? use.pet->id : int16_t{}},
                                                            {"2", static_cast<int16_t>(use.skill->skill_id)},
                                                            {"4", request.Get("4")},
                                                            {"5", character.cid},
                                                            {"6", request.GetByte("6")},
                                                            {"7", use.index},
                                                            {"mmi", Room::Of(user).id}}));
}

COMMAND(REQUEST_CAST_SKILL_ATTACK) {
    const int index = request.GetInt("2");
    const BlowKind kind = index == chargeIndex ? ChargeSkill : index == jobIndex ? JobSkill : PetSkill;
    const int baseId = kind == PetSkill ? index : request.GetInt(kind == JobSkill ? "6" : "1");
    const Use use(user, Protocol::REQUEST_CAST_SKILL_ATTACK, kind, baseId);
    Stand(user, request);
    Room::Of(user).Tell(Protocol::REQUEST_CAST_SKILL_ATTACK, Keys({{"1", use.skill->skill_id},
                                                                   {"2", 0},
                                                                   {"3", PlayedBy(user).cid},
                                                                   {"4", request.Get("4")},
                                                                   {"5", use.index}}));
}

COMMAND(REQUEST_START_CHARGE) {
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::REQUEST_START_CHARGE, Keys({{"1", PlayedBy(user).cid}}));
}

// A channelled skill that targets its caster gives its buff when it ends.
COMMAND(REQUEST_STOP_CHARGE) {
    Room* room = Room::Find(user);
    if (!room) return;
    Fighter self(*room, PlayedBy(user));
    const Room::Message result = Keys({{"1", PlayedBy(user).cid}});
    const SkillData* channel = ChannelledSkill(PlayedBy(user));
    if (channel && channel->eSkillTargetType() == SkillTargetType::MINE) {
        DamageList given;
        self.Give(channel->skill_buff_id1, given);
        if (given.entries->Size() > 0) result->PutGSArray("2", given.entries);
    }
    room->Tell(Protocol::REQUEST_STOP_CHARGE, result);
}

// Hits the monsters that are fighting the caster.
COMMAND(REQUEST_ELLY_SKILL) {
    OwnedCharacter& caster = Able(user);
    const SkillData* skill = Skill(request.GetInt("1"));
    if (!skill || skill->eSkillType() != SkillType::ELLY_SKILL)
        Refuse(user, Protocol::REQUEST_ELLY_SKILL, ResultCode::NOT_EXISTS);
    try {
        Charge(user, ePayType::ELLY, skill->consume_elly);
    } catch (const Refused& refused) {
        Refuse(user, Protocol::REQUEST_ELLY_SKILL, refused.code);
    }
    Blow blow(user, *skill);
    blow.HitPursuers();
    blow.HelpSelf();
    blow.Tell(Protocol::REQUEST_ELLY_SKILL,
              Keys({{"1", caster.cid}, {"2", skill->skill_id}, {"4", caster.gold}}));
}

ON_FIELD(Join, TellOfCoolTimes) {
    std::vector<int> left;
    for (const long long readyAt : PlayedBy(user).Of<CoolTimes>().readyAt)
        left.push_back(static_cast<int>(std::max(readyAt - user.world.Now(), 0LL)));
    message.GetGSObject("1")->PutIntArray("sc", left);
}
