#include "sample/server/account/Characters.h"

#include "engine/Text.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/ProhibitedWord.h"
#include "sample/files/SampleTables.h"
#include "sample/server/User.h"
#include "sample/server/account/Records.h"
#include "sample/server/field/Room.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/social/Friendships.h"
#include "sample/server/tutorial/FirstSteps.h"

namespace {

constexpr int64_t DeleteWait = 60'000; // short enough for a playtest
constexpr int LastBaseJob = 4;

bool IsTaken(World& world, const std::string& name) {
    for (auto& [id, account] : world.accounts)
        for (const OwnedCharacter& each : account.Of<Belongings>().characters)
            if (Text::EqualsIgnoreCase(each.name, name)) return true;
    return false;
}

/// The character that a deletion request names by both its cid and its name.
OwnedCharacter& Named(User& user, const Request& request) {
    OwnedCharacter& character = Belongings::Of(user).Character(request.GetInt("1"));
    if (character.name != request.GetString("2")) throw Refused{ResultCode::NOT_EXISTS};
    return character;
}

} // namespace

bool HoldsProhibitedWord(const std::string& name) {
    const std::u16string units = Text::Units(name);
    return std::ranges::any_of(SampleTable<&ProhibitedWord::ID>().Rows(), [&](const ProhibitedWord& word) {
        return CommonUtil::Holds(units, word, {ProhibitWordType::Name}, StringComparison::Ordinal);
    });
}

void CheckNewName(World& world, const std::string& name) {
    constexpr int shortest = 2, longest = 10; // in UTF-16 units, like in the client's windows
    const bool fits = Text::Length(name) >= shortest && Text::Length(name) <= longest;
    const bool isReadable = name.find_first_of(" \t\n") == name.npos && CommonUtil::HasOnlyLetterAndDecimal(name);
    if (!fits || !isReadable || HoldsProhibitedWord(name)) throw Refused{ResultCode::BAD_ACCOUNT_NAME};
    if (IsTaken(world, name)) throw Refused{ResultCode::ALREADY_EXISTS};
}

COMMAND(CHARACTER_LIST) {
    const Belongings& own = Belongings::Of(user);
    const auto list = std::make_shared<GSArray>();
    for (const OwnedCharacter& each : own.characters) {
        const Record listed = WireRecords::Listed(own, each, user.world.Now());
        if (const ServerGuild* guild = Guilds::In(user.world).Of(each.cid)) {
            listed->PutInt("gi", guild->id);
            listed->PutString("gn", guild->name);
        }
        list->AddGSObject(listed);
    }
    reply.PutGSArray("1", list);
}

COMMAND(CREATE_CHARACTER) {
    Belongings& own = Belongings::Of(user);
    const bool isInTutorial = request.ContainsKey("6"), wantsName = request.ContainsKey("e");
    std::string name = request.GetString("1");
    const uint8_t job = request.GetByte("2"), face = request.GetByte("4"), hair = request.GetByte("5");
    for (int number = 1; wantsName && (number == 1 || IsTaken(user.world, name)); number++)
        name = "Traveller" + std::to_string(number);

    if ((isInTutorial || wantsName) && !own.characters.empty()) throw Refused{ResultCode::NOT_USED_COMMAND};
    if (own.characters.size() >= own.slots) throw Refused{ResultCode::IS_MAX_SIZE};
    CheckNewName(user.world, name);
    if (job > LastBaseJob) throw Refused{ResultCode::NOT_VALUE};

    OwnedCharacter& made = own.AddCharacter(user.world, name, job, request.GetByte("3"));
    if (face != 0) made.face = face;
    if (hair != 0) made.hair = hair;
    FirstSteps::Undress(user, made);
    reply.PutGSObject("1", WireRecords::Listed(own, made, user.world.Now()));
}

COMMAND(DELETE_CHARACTER_PRE) {
    OwnedCharacter& character = Named(user, request);
    if (character.deletableAt) throw Refused{ResultCode::IMPOSSIBLE};
    character.deletableAt = user.world.Now() + DeleteWait;
    reply.PutLong("2", DeleteWait);
}

COMMAND(DELETE_CHARACTER_CANCEL) { Named(user, request).deletableAt.reset(); }

COMMAND(DELETE_CHARACTER_COMPLETE) {
    const OwnedCharacter& character = Named(user, request);
    if (!character.deletableAt || user.world.Now() < *character.deletableAt) throw Refused{ResultCode::IMPOSSIBLE};
    Belongings& own = Belongings::Of(user);
    const int cid = character.cid;
    // the character must leave its room first
    if (User* player = WhoPlays(user.world, cid)) ChooseCharacter(*player, 0);
    for (OwnedPet& pet : own.pets)
        if (pet.cid == cid) {
            pet.cid = 0;
            pet.position = 0;
        }
    if (Couple* couple = Marriages::In(user.world).Of(cid)) Marriages::In(user.world).End(user.world, *couple, cid);
    Guilds::In(user.world).Forget(user.world, cid);
    user.world.Of<Friendships>().Forget(cid);
    own.characters.remove_if([cid](const OwnedCharacter& each) { return each.cid == cid; });
    if (own.mainCid == cid) own.mainCid = own.characters.empty() ? 0 : own.characters.front().cid;
}
