#include "sample/server/growth/LearnedSkills.h"

#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Auras.h"
#include "sample/server/shop/Charge.h"

static constexpr int PageSize = 20, NoParent = 100;

static bool GoesOnAButton(const CharacteristicData& row) { return row.apply_flag >= 2; }

static int SumOfLevels(uint8_t job, int above, int upTo, int CharStatusData::*column) {
    int sum = 0;
    for (const CharStatusData& row : SampleTable<&CharStatusData::job>().All(job))
        if (row.level > above && row.level <= upTo) sum += row.*column;
    return sum;
}

LearnedSkills& LearnedSkills::Of(OwnedCharacter& character) {
    LearnedSkills& skills = character.Of<LearnedSkills>();
    if (skills.grantedUpTo == 0) {
        skills.Forget(character.job);
        for (size_t slot = 0; const auto& [place, row] : skills.learned)
            if (GoesOnAButton(*row) && slot < skills.slots.size()) skills.slots[slot++] = place;
    }
    const int points = SumOfLevels(character.job, skills.grantedUpTo, character.level, &CharStatusData::skill_up_point);
    skills.enchantPoints += points;
    skills.grantedPoints += points;
    skills.grantedUpTo = std::max<int>(skills.grantedUpTo, character.level);
    return skills;
}

int LearnedSkills::PlaceOf(const CharacteristicData& row) { return (row.page - 1) * PageSize + row.pos; }
int LearnedSkills::SkillIn(int slot) const { return slots.at(slot) < 0 ? 0 : learned.at(slots[slot])->option_id; }

std::shared_ptr<ByteArray> LearnedSkills::Page(int page) const {
    std::vector<uint8_t> levels(PageSize);
    for (const auto& [place, row] : learned)
        if (row->page == page) levels.at(row->pos) = row->level;
    return std::make_shared<ByteArray>(std::move(levels));
}

bool LearnedSkills::AreMoreThanAtFirst() const {
    return std::ranges::any_of(learned, [](const auto& each) { return each.second->level != each.second->have_skill; });
}

void LearnedSkills::Learn(int rowId) {
    const CharacteristicData* row = SampleTable<&CharacteristicData::id>().Find(rowId);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    learned[PlaceOf(*row)] = row;
}

void LearnedSkills::Forget(uint8_t job) {
    learned.clear();
    slots.fill(-1);
    enchantPoints = grantedPoints;
    for (const CharacteristicData& row : SampleTable<&CharacteristicData::job>().All(job))
        if (row.level == row.have_skill) Learn(row.id);
}

namespace {

/// The row that a request asks for, in the user's skill tree.
struct Asked {
    Asked(User& user, const Request& request)
        : character(PlayedBy(user)), skills(LearnedSkills::Of(character)),
          row(SampleTable<&CharacteristicData::id>().Find(request.GetInt("1"))) {
        if (!row || row->job != character.job) throw Refused{ResultCode::NOT_EXISTS};
        if (character.level < row->need_level) throw Refused{ResultCode::LEVEL_CUT};
    }
    int Level(int position) const {
        const auto found = skills.learned.find((row->page - 1) * PageSize + position);
        return found == skills.learned.end() ? 0 : found->second->level;
    }
    int FreePoints() const {
        int points = SumOfLevels(character.job, 0, character.level, &CharStatusData::skill_point);
        for (const auto& [place, learned] : skills.learned) points -= learned->need_point;
        return points;
    }

    OwnedCharacter& character;
    LearnedSkills& skills;
    const CharacteristicData* row;
};

int& Slot(LearnedSkills& skills, int position) {
    if (position < 1 || position > std::ssize(skills.slots)) throw Refused{ResultCode::NOT_VALUE};
    return skills.slots[position - 1];
}

} // namespace

ON_FIELD(Join, TellOfSkills) {
    const LearnedSkills& skills = LearnedSkills::Of(PlayedBy(user));
    GSObject& record = *message.GetGSObject("1");
    for (const int page : {1, 2, 3}) record.PutByteArray(std::to_string(46 + page), skills.Page(page));
    record.PutInt("sp", skills.enchantPoints);
    record.PutInt("sm", skills.grantedPoints);
    for (const int slot : {0, 1, 2})
        if (const int id = skills.SkillIn(slot))
            record.PutShort("h" + std::to_string(slot + 1), static_cast<int16_t>(id));
}

COMMAND(CHARACTERISTIC_ACTIVE) {
    const Asked asked(user, request);
    if (asked.Level(asked.row->pos) != 0 || asked.row->level != 1) throw Refused{ResultCode::ALREADY_EXISTS};
    for (const int parent : {asked.row->need_characteristic_pos1, asked.row->need_characteristic_pos2})
        if (parent != NoParent && asked.Level(parent) == 0) throw Refused{ResultCode::IMPOSSIBLE};
    if (asked.FreePoints() < asked.row->need_point) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    asked.skills.Learn(asked.row->id);
    Happened(user, Deeds::SkillActivation);
    reply.PutInt("po", asked.FreePoints());
}

COMMAND(CHARACTERISTIC_UPDATE) {
    const Asked asked(user, request);
    if (asked.row->level < 2 || asked.Level(asked.row->pos) != asked.row->level - 1)
        throw Refused{ResultCode::IMPOSSIBLE};
    if (asked.skills.enchantPoints < asked.row->need_skill_point) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    asked.skills.enchantPoints -= asked.row->need_skill_point;
    asked.skills.Learn(asked.row->id);
    Happened(user, Deeds::SkillLevelUp);
    reply.PutInt("po", asked.FreePoints());
}

COMMAND(REQUEST_REGISTER_SKILL) {
    const Asked asked(user, request);
    if (asked.Level(asked.row->pos) != asked.row->level || !GoesOnAButton(*asked.row))
        throw Refused{ResultCode::IMPOSSIBLE};
    const int place = LearnedSkills::PlaceOf(*asked.row);
    if (std::ranges::count(asked.skills.slots, place)) throw Refused{ResultCode::ALREADY_EXISTS};
    Slot(asked.skills, request.GetByte("2")) = place;
    EndLostAura(user);
}

COMMAND(REQUEST_UNREGISTER_SKILL) {
    Slot(LearnedSkills::Of(PlayedBy(user)), request.GetByte("1")) = -1;
    EndLostAura(user);
}

COMMAND(CHARACTERISTIC_INIT) {
    LearnedSkills& skills = LearnedSkills::Of(PlayedBy(user));
    const int price = Basis(BasisType::CHARACTERISTIC_INIT_DIA);
    if (!skills.AreMoreThanAtFirst()) throw Refused{ResultCode::IMPOSSIBLE};
    Charge(user, ePayType::DIA, price);
    skills.Forget(PlayedBy(user).job);
    EndLostAura(user);
    reply.PutInt("ud", price);
    reply.PutInt("2", skills.enchantPoints);
    for (const int page : {1, 2, 3}) reply.PutByteArray(std::to_string(2 + page), skills.Page(page));
}
