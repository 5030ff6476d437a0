#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/monsters/MonsterSkillData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/field/fight/Monsters.h"

namespace {

enum State : uint8_t { SPAWN_WAIT = 1, MOVE = 2, IDLE = 3, CASTING = 4, ATTACK = 5, CHASE = 6 };

constexpr int spawnWait = 2000, wayHome = 2000, chaseStep = 400; // milliseconds
constexpr int reachUp = 120, hover = 20;                         // pixels

/// A monster's decisions. Each one ends by scheduling the next.
struct Mind {
    Room& room;
    Monster& monster;
    const MonsterAIData& ai = monster.Ai();
    const long long now = room.world.Now();

    bool Flies() const { return MonsterMoveType{monster.kind.move_type} == MonsterMoveType::FLY; }
    bool Has(OptionType option) const { return monster.buffs.Find(now, option); }
    bool IsHelpless() const { return Has(OptionType::STUN) || Has(OptionType::SLEEP); }

    /// Includes the distance that a running player has covered by now, so that attacks can be outrun.
    MapPlace SeenAt(const OwnedCharacter& prey) const {
        User* user = room.Member(prey.cid);
        return user ? WhereMoves(*user) : MapPlace{prey.x, prey.y};
    }
    OwnedCharacter* Hunted(int cid) const {
        User* user = room.Member(cid);
        OwnedCharacter* prey = user ? &PlayedBy(*user) : nullptr;
        return prey && prey->hp > 0 && monster.Follows(SeenAt(*prey).x) ? prey : nullptr;
    }
    OwnedCharacter* Prey() const { return Hunted(monster.target); }
    bool IsLevelWith(const OwnedCharacter& prey) const { return std::abs(SeenAt(prey).y - monster.y) <= reachUp; }

    /// Makes a field boss give up a target that it can't reach, so that nobody can shoot it from a safe place.
    bool HasEscaped(const OwnedCharacter& prey) {
        constexpr int patience = 5000; // milliseconds
        if (IsLevelWith(prey)) monster.hadPreyAt = now;
        return monster.IsFieldBoss() && now - monster.hadPreyAt > patience;
    }
    /// A player killed by a field boss, or in a dungeon, can pay to revive on the spot. While the player can decide,
    /// the monster stays and doesn't heal.
    bool AwaitsItsPrey() const {
        User* user = room.Member(monster.target);
        const bool waits = monster.IsFieldBoss() || monster.isInDungeon;
        return waits && user && PlayedBy(*user).hp <= 0 && monster.Follows(PlayedBy(*user).x);
    }
    /// Switches to the character that has dealt the most damage.
    bool TurnOnAnother() {
        int most = 0, next = 0;
        for (const auto [cid, wound] : monster.wounds) {
            const OwnedCharacter* other = cid == monster.target || wound <= most ? nullptr : Hunted(cid);
            if (!other || !IsLevelWith(*other)) continue;
            most = wound;
            next = cid;
        }
        if (!next) return false;
        const int before = std::exchange(monster.target, next);
        monster.hadPreyAt = now;
        if (monster.IsAlwaysRunByServer()) return true;
        // otherwise the monster would switch back and forth between two characters that it can't reach
        monster.wounds.erase(before);
        room.Tell(Protocol::REQUEST_BROADCAST_NORMAL_TARGET, Keys({{"1", monster.key}, {"2", next}}));
        return true;
    }

    template <class... T>
    Room::Message Enter(State state, int milliseconds, T... more) {
        const auto code = static_cast<uint8_t>(std::exchange(monster.state, state) * 10 + state);
        return Keys(
            {{"0", monster.key}, {"1", Packed(code, monster.key, monster.x, -monster.y, milliseconds, more...)}});
    }

    void Tell(const Room::Message& record) {
        const auto records = std::make_shared<GSArray>();
        records->AddGSObject(record);
        room.Tell(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"1", records}}));
    }

    void Then(int milliseconds, std::function<void(Mind&)> next = &Mind::Think) {
        room.world.After(milliseconds / 1000.0, &room, [&room = room, &monster = monster, plan = ++monster.plan, next] {
            Mind mind{room, monster};
            if (monster.plan == plan && !room.Members().empty()) next(mind);
        });
    }

    void Think() {
        if (!monster.target) return Wander();
        const OwnedCharacter* prey = Prey();
        if (!prey || HasEscaped(*prey)) {
            if (TurnOnAnother()) return Think();
            return AwaitsItsPrey() ? Then(chaseStep) : Monsters::Of(room).GiveUp(monster);
        }
        if (IsHelpless()) return Then(chaseStep);
        if (!Has(OptionType::SILENCE))
            for (size_t slot = 1; slot < ai.GetSkillIDArr().size(); slot++)
                if (const MonsterSkillData* skill = Usable(slot); skill && Reaches(skill, *prey))
                    return Cast(*skill, *prey);
        if (monster.readyAt[0] <= now && Reaches(nullptr, *prey)) return Attack(nullptr, SeenAt(*prey).x >= monster.x);
        Follow(*prey);
    }

    void Wander() {
        if (Chance(room, 500)) {
            Tell(Enter(IDLE, ai.idle_time_max, uint8_t{0}));
            return Then(ai.idle_time_max);
        }
        const int way = ai.move_speed * ai.move_time_max / 1000;
        const int haunt = monster.IsFieldBoss() ? 200 : monster.right, middle = (monster.left + monster.right) / 2;
        const int to = std::clamp(monster.x + (Chance(room, 500) ? way : -way), std::max(monster.left, middle - haunt),
                                  std::min(monster.right, middle + haunt));
        Tell(Enter(MOVE, ai.move_time_max, to, -monster.y));
        monster.homeX = to;
        monster.WalkTo(monster.homeX, now, ai.move_time_max);
        Then(ai.move_time_max);
    }

    // The message contains the monster's position at the end of this step.
    void Follow(const OwnedCharacter& prey) {
        const MapPlace to = SeenAt(prey);
        const int gap = to.x - monster.x, near = ai.normal_attack_range * 3 / 4;
        const int step = Has(OptionType::MOVE_NON) ? 0 : ai.chase_speed * chaseStep / 1000;
        monster.x += std::clamp(std::abs(gap) - near, 0, step) * (gap < 0 ? -1 : 1);
        if (Flies()) monster.y = to.y - hover;
        else if (monster.IsSpawnedByServer()) monster.x = std::clamp(monster.x, monster.left, monster.right);
        // Clients halve the time for flying monsters, then let them dive at their target.
        Tell(Enter(CHASE, Flies() ? 2 * chaseStep : chaseStep, uint8_t{0}, prey.cid));
        Then(chaseStep);
    }

    const MonsterSkillData* Usable(size_t slot) const {
        const MonsterSkillData* skill = SampleTable<&MonsterSkillData::mskill_id>().Find(ai.GetSkillIDArr()[slot]);
        const float hpShare = static_cast<float>(monster.hp) / static_cast<float>(monster.kind.base_hp);
        const bool isReady = skill && monster.readyAt[skill->mskill_id] <= now;
        return isReady && hpShare <= ai.GetSkillHpRateArr()[slot] ? skill : nullptr;
    }

    bool Reaches(const MonsterSkillData* skill, const OwnedCharacter& prey) const {
        const int range = skill ? skill->attack_rect_right : ai.normal_attack_range;
        return std::abs(SeenAt(prey).x - monster.x) <= range && IsLevelWith(prey);
    }

    void Cast(const MonsterSkillData& skill, const OwnedCharacter& prey) {
        const bool toTheRight = SeenAt(prey).x >= monster.x;
        const int side = toTheRight ? 1 : -1;
        Tell(Enter(CASTING, skill.casting_time, toTheRight, static_cast<int16_t>(skill.mskill_id),
                   skill.attack_rect_left * side, skill.attack_rect_top, skill.attack_rect_right * side,
                   skill.attack_rect_bottom));
        Then(skill.casting_time,
             [&skill, toTheRight](Mind& mind) { mind.IsHelpless() ? mind.Think() : mind.Attack(&skill, toTheRight); });
    }

    // A skill hits everyone in its area, a normal attack only the target.
    void Attack(const MonsterSkillData* skill, bool toTheRight) {
        DamageList list;
        for (User* member : room.Members()) {
            OwnedCharacter& each = PlayedBy(*member);
            const int ahead = (SeenAt(each).x - monster.x) * (toTheRight ? 1 : -1);
            const bool isAimedAt = skill ? ahead >= skill->attack_rect_left : each.cid == monster.target;
            if (each.hp > 0 && isAimedAt && Reaches(skill, each)) Monsters::Of(room).Strike(monster, skill, each, list);
        }
        const int id = skill ? skill->mskill_id : 0, time = skill ? skill->skill_effect_time : ai.normal_attack_time;
        monster.readyAt[id] = now + (skill ? skill->cool_time : ai.normal_attack_delay);
        const Room::Message record = Enter(ATTACK, time, toTheRight, static_cast<int16_t>(id));
        record->PutGSArray("2", list.entries);
        Tell(record);
        Then(time);
    }
};

} // namespace

void MonsterMind::Place(Room& room, Monster& monster) {
    const int segment = monster.row.MapID * room.map.width;
    monster.left = monster.row.RectLeft + segment;
    monster.right = monster.row.RectRight + segment;
    monster.x = monster.homeX = (monster.left + monster.right) / 2;
    monster.y = monster.row.RectBottom;
}

void MonsterMind::Appear(Room& room, Monster& monster) {
    constexpr int itsOwnSize = 0;
    Place(room, monster);
    const MonsterData& kind = monster.kind;
    Mind mind{room, monster};
    if (monster.IsAnnounced()) { // sent as an attack result, here without an attacker
        monster.state = SPAWN_WAIT;
        room.Tell(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Keys({{"1", int16_t{}},
                                                                {"2", int16_t{}},
                                                                {"3", std::make_shared<GSArray>()},
                                                                {"5", 0},
                                                                {"6", uint8_t{}},
                                                                {"7", -1},
                                                                {"mmi", room.id},
                                                                {"e", uint8_t{1}},
                                                                {"f", kind.monster_id},
                                                                {"i", monster.key},
                                                                {"h", monster.hp},
                                                                {"t", spawnWait},
                                                                {"s", itsOwnSize},
                                                                {"m", monster.row.No},
                                                                {"x", monster.x},
                                                                {"y", -monster.y},
                                                                {"p1", kind.passive_option_id1},
                                                                {"p2", kind.passive_option_id2}}));
        return mind.Then(spawnWait);
    }
    mind.Tell(mind.Enter(SPAWN_WAIT, spawnWait, kind.monster_id, monster.row.No, kind.passive_option_id1,
                         kind.passive_option_id2, monster.hp, itsOwnSize));
    mind.Then(spawnWait);
}

void MonsterMind::Wake(Room& room, Monster& monster) { Mind{room, monster}.Then(spawnWait); }

// Starts after the result of the hit that provoked the monster was sent.
void MonsterMind::Chase(Room& room, Monster& monster) {
    Mind{room, monster}.Then(1, [](Mind& mind) {
        const OwnedCharacter* prey = mind.Prey();
        prey ? mind.Follow(*prey) : mind.Think();
    });
}

bool MonsterMind::TurnOnAnother(Room& room, Monster& monster) { return Mind{room, monster}.TurnOnAnother(); }

void MonsterMind::GoHome(Room& room, Monster& monster) {
    Mind mind{room, monster};
    if (monster.isInDungeon) monster.y = monster.row.RectBottom;
    mind.Tell(mind.Enter(IDLE, wayHome, uint8_t{1}, monster.homeX, -monster.y));
    monster.WalkTo(monster.homeX, mind.now, wayHome);
    monster.plan++;
    if (monster.IsAlwaysRunByServer()) mind.Then(wayHome);
}
