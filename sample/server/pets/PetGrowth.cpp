#include "ground/data/tables/pets/PetExpData.h"
#include "ground/data/tables/skills/SkillData.h"
#include "sample/server/Edition.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/pets/PetKinds.h"
#include "sample/server/shop/Charge.h"
#include "user/pets/PetGrowthFormulas.h"

// Improving pets: experience, skill, next grade, and levels beyond the last one

namespace {

int16_t ExpFor(int level, int curve) {
    int16_t most = 0;
    for (const PetExpData& row : SampleTable<&PetExpData::id>().Rows())
        if (row.pet_group_id == curve && row.pet_level <= level) most = std::max(most, row.exppoint);
    return most;
}

const SkillData* Skill(int id) { return SampleTable<&SkillData::skill_id>().Find(id); }

const PetGradeData& Prices(int grade) {
    const PetGradeData* row = SampleTable<&PetGradeData::id>().Find(grade);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    return *row;
}

using Materials = std::vector<OwnedPet*>;

/// The pets used as materials. Refuses busy ones, duplicates, and the pet that grows.
Materials Given(Belongings& own, const OwnedPet& grows, const std::vector<int64_t>& serials, ContentLockFlag use) {
    Materials given;
    for (const int64_t serial : serials) {
        OwnedPet& pet = own.Pet(serial);
        if (&pet == &grows || pet.cid != 0 || !Allows(pet, use) || std::ranges::count(given, &pet))
            throw Refused{ResultCode::NOT_VALUE};
        given.push_back(&pet);
    }
    if (given.empty() || given.size() > PetGrowth::MostMaterials) throw Refused{ResultCode::NOT_VALUE};
    return given;
}

OwnedPet& Growing(Belongings& own, const Request& request, ContentLockFlag use) {
    OwnedPet& pet = own.Pet(request.GetLong("1"));
    if (pet.cid < 0 || !Allows(pet, use)) throw Refused{ResultCode::NOT_VALUE};
    return pet;
}

/// Charges the price if it is the one that the window showed.
void ChargeAgreed(User& user, const Request& request, int price) {
    if (request.GetInt("3") != price) throw Refused{ResultCode::NOT_VALUE};
    Charge(user, ePayType::ELLY, price);
}

void UseUp(Belongings& own, const Materials& materials) {
    for (const OwnedPet* used : materials) own.pets.remove_if([=](const OwnedPet& pet) { return &pet == used; });
}

bool HasFlatPrices(User& user) { return user.world.Of<Edition>().hasFlatPrices; }

} // namespace

int LevelOf(const OwnedPet& pet) {
    int level = 0;
    for (const PetExpData& row : SampleTable<&PetExpData::id>().Rows())
        if (row.pet_group_id == Kind(pet).pet_exp_id && row.exppoint <= pet.exp) level = std::max(level, row.pet_level);
    return level;
}

int SkillLevelOf(const OwnedPet& pet) { return Skill(pet.skill) ? Skill(pet.skill)->skill_level : 0; }

COMMAND(REQUEST_PET_LEVEL_UP) {
    Belongings& own = Belongings::Of(user);
    OwnedPet& pet = Growing(own, request, ContentLockFlag::Enchantable);
    const PetBookData_DB& kind = Kind(pet);
    if (LevelOf(pet) >= kind.max_lv) throw Refused{ResultCode::IS_MAX_SIZE};
    const Materials given = Given(own, pet, request.GetLongArray("2"), ContentLockFlag::UpgradeMaterialable);
    ChargeAgreed(user, request, PetGrowth::LevelUpPrice(HasFlatPrices(user), &Prices(kind.pet_grade), kind.pet_grade,
                                                        LevelOf(pet), static_cast<int>(given.size())));
    int exp = pet.exp;
    for (const OwnedPet* each : given) exp += PetGrowth::LevelExp(Kind(*each).pet_exp, LevelOf(*each));
    const int gained = std::min<int>(exp, ExpFor(kind.max_lv, kind.pet_exp_id)) - pet.exp;
    pet.exp = static_cast<int16_t>(pet.exp + gained);
    UseUp(own, given);
    Happened(user, Deeds::PetLevelUp);
    reply.PutInt("1", gained);
}

COMMAND(REQUEST_PET_UPGRADE) {
    Belongings& own = Belongings::Of(user);
    OwnedPet& pet = Growing(own, request, ContentLockFlag::SkillEnchantable);
    const SkillData* skill = Skill(pet.skill);
    if (!skill || skill->next_upgrade_skill == 0) throw Refused{ResultCode::IS_MAX_SIZE};
    const Materials given = Given(own, pet, request.GetLongArray("2"), ContentLockFlag::SkillUpgradeMaterialable);
    ChargeAgreed(user, request, PetGrowth::SkillUpPrice(HasFlatPrices(user), &Prices(Kind(pet).pet_grade),
                                                        SkillLevelOf(pet), static_cast<int>(given.size())));
    int exp = pet.skillExp;
    for (const OwnedPet* each : given)
        exp += PetGrowth::SkillExp(Kind(*each).upgrade_exp, Kind(*each).default_attr == Kind(pet).default_attr);
    while (exp >= skill->need_upgrade_exp && Skill(skill->next_upgrade_skill)) {
        exp -= skill->need_upgrade_exp;
        skill = Skill(skill->next_upgrade_skill);
    }
    pet.skill = static_cast<int16_t>(skill->skill_id);
    pet.skillExp = static_cast<int16_t>(skill->next_upgrade_skill ? exp : 0);
    UseUp(own, given);
    Happened(user, Deeds::PetSkillUpgrade);
    reply.PutInt("2", pet.skill);
    reply.PutInt("3", pet.skillExp);
}

COMMAND(REQUEST_PET_SUPER_UPGRADE) {
    Belongings& own = Belongings::Of(user);
    OwnedPet& pet = Growing(own, request, ContentLockFlag::SuperEvolvable);
    const PetBookData_DB& kind = Kind(pet);
    if (kind.pet_grade <= 5 || kind.upgrade_pet_id == 0 || LevelOf(pet) < kind.max_lv)
        throw Refused{ResultCode::NOT_VALUE};
    const Materials given = Given(own, pet, {request.GetLong("2")}, ContentLockFlag{});
    const PetBookData_DB& other = Kind(*given[0]);
    const bool isOfItsKind =
        other.pet_group_id == kind.pet_group_id && other.pet_grade > 5 && other.max_lv <= PetGrowth::FirstLastLevel;
    if (!isOfItsKind && other.pet_group_id < PetGrowth::AnyPetsMaterial) throw Refused{ResultCode::NOT_VALUE};
    const int times = (kind.max_lv - PetGrowth::FirstLastLevel) / 4 + 1;
    Charge(user, ePayType::ELLY, Prices(HasFlatPrices(user) ? kind.pet_grade : times).pet_super_upgrade_price);
    pet.id = static_cast<int16_t>(kind.upgrade_pet_id);
    UseUp(own, given);
    Happened(user, Deeds::PetSuperLevelUp);
}

COMMAND(REQUEST_PET_EVOLVE) {
    Belongings& own = Belongings::Of(user);
    OwnedPet& pet = Growing(own, request, ContentLockFlag::Evolvable);
    const PetBookData_DB& kind = Kind(pet);
    if (kind.pet_grade > 5 || kind.upgrade_pet_id == 0 || LevelOf(pet) < kind.max_lv)
        throw Refused{ResultCode::NOT_VALUE};
    const Materials given = Given(own, pet, request.GetLongArray("2"), ContentLockFlag{});
    std::multiset<int> needed{kind.evolve_pet_id1, kind.evolve_pet_id2, kind.evolve_pet_id3, kind.evolve_pet_id4,
                              kind.evolve_pet_id5},
        there;
    needed.erase(0);
    for (const OwnedPet* each : given) there.insert(each->id);
    if (there != needed) throw Refused{ResultCode::NOT_VALUE};
    ChargeAgreed(user, request, Prices(kind.pet_grade).pet_element_combine_price);
    pet.id = static_cast<int16_t>(kind.upgrade_pet_id);
    pet.exp = 0; // starts over
    pet.attribute = Kind(pet).default_attr;
    UseUp(own, given);
    Happened(user, Deeds::PetEvolution);
    reply.PutShort("1", pet.id);
    reply.PutInt("4", PlayedBy(user).gold);
}
