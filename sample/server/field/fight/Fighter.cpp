#include "sample/server/field/fight/Fighter.h"

#include "ground/data/tables/skills/BuffData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/pvp/HpRate.h"

#include <random>

using Type = AttackPacketType;

int Roll(Room& room, int least, int most) {
    return least + static_cast<int>(room.Of<std::mt19937>()() % static_cast<unsigned>(std::max(most - least, 0) + 1));
}

Fighter::Fighter(Room& room, OwnedCharacter& character) : Fighter(room, character, Figures(character)) {}

Fighter::Fighter(Room& room, OwnedCharacter& character, const Figures& figures)
    : room(room), target(Combatant::Player(character.cid)), hp(character.hp), buffs(character.Of<Buffs>()),
      maxHp(FullHp(character)), level(character.level), attack(figures.attack), defence(figures.defence),
      magicDefence(figures.magicDefence), weaponMin(std::max(figures.minDamage, 1)),
      weaponMax(std::max(figures.maxDamage, 1)), criticalChance(figures.criticalChance),
      criticalDamage(figures.criticalDamage), attackPerDamage(figures.attackPerDamage), accuracy(figures.accuracy),
      evasion(figures.evasion),
      bursts(figures.bursts) {
    if (const Buffs::Active* sharp = buffs.Find(room.world.Now(), OptionType::CRTCAL_PER))
        criticalChance += sharp->value;
}

Fighter::Fighter(Room& room, Monster& monster)
    : room(room), target{Type::Monster, monster.key}, hp(monster.hp), buffs(monster.buffs), maxHp(monster.kind.base_hp),
      level(monster.kind.level), attack(monster.kind.base_attack), defence(monster.kind.base_defen),
      magicDefence(monster.kind.base_mdefen), evasion(monster.kind.base_dodge_rate) {}

bool Fighter::Evades(int attackersAccuracy, DamageList& list) {
    constexpr int most = 30, thousandths = 10;
    const int percent = std::min(evasion - attackersAccuracy, most);
    if (percent <= 0 || !Chance(room, percent * thousandths)) return false;
    Evade(list);
    return true;
}

void Fighter::Evade(DamageList& list) const {
    list.Add(Type::Damage, target, 0, static_cast<int16_t>(eDamageCondition::Dodge));
}

int Fighter::Take(int raw, int attackerLevel, bool isMagic, bool isCritical, DamageList& list) {
    const long long now = room.world.Now();
    const int guard =
        isMagic ? buffs.Raised(now, OptionType::MAG_DFN, magicDefence) : buffs.Raised(now, OptionType::DFN, defence);
    const int percent = guard * 100 / (guard + attackerLevel * 85 + 800);
    int damage = raw * (100 - percent) / 100;
    int condition = 0;
    const auto mark = [&](eDamageCondition bit) { condition |= static_cast<int>(bit); };

    if (buffs.Find(now, OptionType::FULL_IMMUNE)) {
        damage = 0;
        mark(eDamageCondition::Immune);
    }
    if (Buffs::Active* shield = buffs.Find(now, OptionType::SHIELD)) {
        const int held = std::min(damage, shield->value);
        damage -= held;
        shield->value -= held;
        mark(eDamageCondition::Block);
        if (shield->value == 0) {
            shield->End(now);
            list.Add(Type::Shield, target);
        }
    }
    if (Buffs::Active* sleep = buffs.Find(now, OptionType::SLEEP)) sleep->End(now);
    if (cantFall) damage = std::min(damage, std::max(hp - 1, 0));
    hp = std::max(hp - damage, 0);
    if (isCritical) mark(eDamageCondition::Critical);
    if (hp == 0 && isInDuel) {
        hp = 1;
        mark(eDamageCondition::DeadPvP);
    }
    if (hp == 0) mark(eDamageCondition::Dead);
    list.Add(Type::Damage, target, damage, static_cast<int16_t>(condition));
    return damage;
}

void Fighter::Heal(int amount, DamageList& list) {
    hp = std::min(hp + amount, maxHp);
    list.Add(Type::Heal, target, hp, amount);
}

static std::optional<Fighter> Find(Room& room, Combatant target) {
    if (target.kind == Type::Player) {
        if (User* user = room.Member(target.id)) return Fighter(room, PlayedBy(*user));
    } else if (Monster* monster = Monsters::Of(room).Living(target.id)) {
        return Fighter(room, *monster);
    }
    return {};
}

/// Every `value2` milliseconds, poison does damage, but never kills; a positive value heals. When the buff is renewed,
/// a new timer replaces this one.
static void Work(Room& room, Combatant target, const Buffs::Active& dose) {
    room.world.After(std::max<int>(dose.row->value2, 100) / 1000.0, &room, [&room, target, dose] {
        auto bearer = Find(room, target);
        const Buffs::Active* still = bearer ? bearer->buffs.Find(room.world.Now() - 1, OptionType::DOT) : nullptr;
        if (!still || still->endsAt != dose.endsAt || bearer->hp <= 0) return;
        const int change = std::clamp(still->value, 1 - bearer->hp, std::max(bearer->maxHp - bearer->hp, 0));
        bearer->hp += change;
        const auto records = std::make_shared<GSArray>();
        records->AddByteArray(LifeRecord(target, bearer->hp, change));
        if (change) room.Tell(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"2", records}}));
        Work(room, target, dose);
    });
}

void Fighter::Give(int buffId, DamageList& list, std::optional<long long> milliseconds) {
    const long long now = room.world.Now();
    Buffs::Active* buff = hp > 0 ? buffs.Add(now, buffId, milliseconds) : nullptr;
    if (!buff) return;
    // Clients add this value to the weapon's damage.
    if (buff->row->value_unit && OptionType{buff->row->option_type} == OptionType::BAS_ATK)
        buff->value = static_cast<int>(static_cast<float>(attack * buff->row->value1 / 1000) / attackPerDamage);
    list.Add(Type::Buff, target, static_cast<int16_t>(buffId), int64_t{buff->Left(now)}, buff->value);
    if (OptionType{buff->row->option_type} == OptionType::DOT) Work(room, target, *buff);
}
