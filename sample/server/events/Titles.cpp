#include "sample/server/events/Titles.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/TitleData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/quests/Quests.h"

static const TitleData* TitleRow(int id) { return SampleTable<&TitleData::title_id>().Find(id); }

bool Titles::Grant(int id) {
    const TitleData* title = TitleRow(id);
    if (!title) throw Refused{ResultCode::NOT_EXISTS};
    uint8_t& byte = granted.at(title->title_mem_index / 8);
    const uint8_t bit = static_cast<uint8_t>(1 << title->title_mem_index % 8);
    return !(std::exchange(byte, byte | bit) & bit);
}

static bool HasEarned(User& user, const TitleData& title) {
    OwnedCharacter& character = PlayedBy(user);
    constexpr int fieldBosses = 59, names = 63;
    switch (TitleData::Condition{title.title_type}) {
    case TitleData::Condition::Level: return character.level >= title.title_limit_value;
    case TitleData::Condition::MainQuest: {
        const auto& held = character.Of<QuestLog>().held;
        const auto story = held.find(eQuestPositionType::MAIN);
        return story == held.end() || !story->second.row ||
               story->second.row->quest_title_count > title.title_limit_value;
    }
    case TitleData::Condition::FieldBossKills:
        return Achievements::Of(user).Reached(fieldBosses) >= title.title_limit_value;
    case TitleData::Condition::NameChanges: return Achievements::Of(user).Reached(names) >= title.title_limit_value;
    case TitleData::Condition::Granted:
        return character.Of<Titles>().granted.at(title.title_mem_index / 8) >> title.title_mem_index % 8 & 1;
    case TitleData::Condition::DaysMarried: {
        constexpr long long day = 24 * 3'600'000LL;
        const Couple* couple = Marriages::In(user.world).Of(character.cid);
        return couple && couple->isMarried && (user.world.Now() - couple->date) / day + 1 >= title.title_limit_value;
    }
    }
    return false;
}

COMMAND(REQUEST_GET_TITLE_LIST) {
    reply.PutByteArray("1", std::make_shared<ByteArray>(PlayedBy(user).Of<Titles>().granted));
}

COMMAND(REQUEST_CHANGE_TITLE) {
    const int id = request.GetShort("1");
    const TitleData* title = TitleRow(id);
    if (id != 0 && (!title || !HasEarned(user, *title))) throw Refused{ResultCode::NOT_EXISTS};
    OwnedCharacter& character = PlayedBy(user);
    character.Of<Titles>().worn = id;
    character.hp = std::min(character.hp, character.MaxHp());
    if (Room* room = Room::Find(user))
        room->Tell(Protocol::RESULT_OTHER_CHANGE_TITLE, Keys({{"1", character.cid}, {"2", static_cast<int16_t>(id)}}),
                   &user);
}

ON_FIELD(Join, TellOfOwnTitle) {
    message.GetGSObject("1")->PutShort("30", static_cast<int16_t>(PlayedBy(user).Of<Titles>().worn));
}
ON_FIELD(Describe, TellOfTitle) {
    if (const int worn = PlayedBy(user).Of<Titles>().worn) message.PutShort("t", static_cast<int16_t>(worn));
}

ITEM_USE(CALL_NAME) {
    const int id = SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id)->item_value_min;
    if (!PlayedBy(user).Of<Titles>().Grant(id)) throw Refused{ResultCode::ALREADY_USED_COUPON};
    reply.PutBool("4", true);
}

std::vector<const OptionData*> TitleOptions(const OwnedCharacter& character) {
    std::vector<const OptionData*> options;
    const Titles* titles = character.Kept<Titles>();
    const TitleData* title = titles ? TitleRow(titles->worn) : nullptr;
    if (!title) return options;
    for (const int id : {title->title_option_type1, title->title_option_type2, title->title_option_type3})
        if (const OptionData* option = SampleTable<&OptionData::option_id>().Find(id)) options.push_back(option);
    return options;
}

VETERAN(GiveTitles) {
    constexpr int harvestGuest = 301, first = 401, scroll = 3421;
    for (const int id : {harvestGuest, first}) hero.Of<Titles>().Grant(id);
    hero.Give(user.world, scroll);
}
