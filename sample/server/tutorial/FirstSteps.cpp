#include "sample/server/tutorial/FirstSteps.h"

#include "ground/data/tables/jobs/JobBaseData.h"
#include "ground/data/tables/quests/QuestData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/Edition.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/CountItem.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Records.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/items/Wearing.h"

static constexpr int FirstPet = 9001;

FirstSteps& FirstSteps::Of(User& user) { return user.account->Of<FirstSteps>(); }

ON_ENTER(BeginAtTheBeginning) {
    if (user.world.Of<TutorialForAll>().on && !user.account->Kept<FirstSteps>()) FirstSteps::Of(user).step = 0;
}

ACCOUNT_BLOCK(Tutorial, WriteStep) { block.WriteByte(static_cast<uint8_t>(FirstSteps::Of(user).step)); }

void FirstSteps::Undress(User& user, OwnedCharacter& made) {
    if (Of(user).step == Done) return;
    made.items.remove_if([](const OwnedItem& each) { return each.position == ITEM_POS::WEAPON; });
    LearnedSkills::Of(made).slots.fill(-1);
}

/// The quest that ends with this step. Three lessons have an extra step for the way back.
static const QuestData* QuestEndedBy(int step) {
    if (step == 3 || step == 7 || step == 10) return nullptr;
    const int number = step == 4 || step == 8 || step == 11 ? step - 1 : step;
    for (const QuestData& quest : SampleTable<&QuestData::quest_type>().All(static_cast<uint8_t>(eQuestType::TUTORIAL)))
        if (quest.quest_title_count == number) return &quest;
    return nullptr;
}

/// The quests define the order of the lessons.
static int StepAfter(int step, const QuestData* ended) {
    if (!ended) return step + 1;
    const QuestData* next = SampleTable<&QuestData::quest_id>().Find(ended->next_quest_id);
    return next && next->eQuestType() == eQuestType::TUTORIAL ? next->quest_title_count : FirstSteps::Done;
}

static Record Item(User& user, int id, int16_t count = 1) {
    CountItem(user, id);
    const Record drop = Keys({{"1", static_cast<uint8_t>(E_GIFT_TYPE::ITEM)}});
    drop->PutGSObject("5", WireRecords::PackedItem(PlayedBy(user).Give(user.world, id, count)));
    return drop;
}

/// Gives an item that is already equipped, because the bag can't be opened during the tutorial.
static Record Worn(User& user, int id) {
    OwnedItem& item = PlayedBy(user).Give(user.world, id);
    PutOn(user, item);
    return WireRecords::Gained(item);
}

static Record Pet(User& user, int id) {
    Happened(user, Deeds::PetGain);
    const OwnedPet& pet = Belongings::Of(user).GivePet(user.world, id);
    return Keys({{"1", static_cast<uint8_t>(E_GIFT_TYPE::PET)}, {"2", id}, {"3", pet.serial}, {"4", pet.skillGrade}});
}

static int BaseWeapon(const OwnedCharacter& character) {
    for (const JobBaseData& row : SampleTable<&JobBaseData::job>().All(character.job))
        if (row.sex == character.gender) return row.base_weapon;
    throw Refused{ResultCode::NOT_EXISTS};
}

/// The item or pet that the player needs for this step.
static Record GiftOf(User& user, int step) {
    constexpr int bait = 4001, strawHat = 2201;
    switch (step) {
    case 2: return Item(user, BaseWeapon(PlayedBy(user)));
    case 3: return Item(user, Basis(BasisType::TUTORIAL_WEAPON_INCHANT_ID));
    case 8: Happened(user, Deeds::PetDraw); return Pet(user, FirstPet);
    case 10: return Pet(user, Basis(BasisType::TUTORIAL_PET_INCHANT_ID));
    case 12: return Worn(user, strawHat);
    case 13: return Item(user, bait, 5);
    case FirstSteps::Done: {
        const int box = Basis(BasisType::TUTORIAL_FINISH_PET_TICKET);
        if (!user.world.Of<Edition>().hasFlatPrices) return Item(user, box);
        SendLetter(user.world, *user.account, {E_GIFT_TYPE::ITEM, box, 1});
        return Keys({{"1", static_cast<uint8_t>(E_GIFT_TYPE::PET_TICKET)}});
    }
    default: return Keys({{"1", uint8_t{0}}});
    }
}

COMMAND(REQUEST_TUTORIAL_STEP) {
    FirstSteps& steps = FirstSteps::Of(user);
    const int finished = request.GetByte("1");
    if (finished != steps.step || finished == FirstSteps::Done) throw Refused{ResultCode::NOT_VALUE};
    const QuestData* quest = QuestEndedBy(finished);
    steps.step = StepAfter(finished, quest);
    const Record drop = GiftOf(user, steps.step);
    const int gold = quest ? quest->reward_gold : 0, exp = quest ? quest->reward_exp : 0;
    EarnGold(user, gold);
    drop->PutInt("g", gold);
    drop->PutInt("e", exp);
    GainExp(user, exp, *drop);
    reply.PutByte("1", static_cast<uint8_t>(steps.step));
    reply.PutGSObject("2", drop);
}
