#include "sample/server/field/Hero.h"

#include "ground/data/tables/jobs/CharStatusData.h"
#include "sample/server/Server.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/field/Room.h"

int Hero::AddTo(User& user) const {
    Belongings& own = Belongings::Of(user);
    for (OwnedCharacter& known : own.characters)
        if (known.name == name) return known.PlaceAtBase(map), known.x = x.value_or(known.x), known.y = y.value_or(known.y), known.cid;
    own.firstVisits = firstVisits ? 0 : -1;
    LoginRewards& rewards = user.account->Of<LoginRewards>();
    rewards.isPaused = !dailyGifts;
    rewards.isNew = false;
    OwnedCharacter& made = own.AddCharacter(user.world, name, job, gender);
    made.level = level;
    made.exp = made.Status().exppoint;
    made.gold = gold;
    made.PlaceAtBase(map);
    made.x = x.value_or(made.x);
    made.y = y.value_or(made.y);
    for (const Item& item : items) {
        for (OwnedItem& worn : made.items)
            if (worn.position == item.position && worn.position > ITEM_POS::COS_INVEN) worn.position = ITEM_POS::INVEN;
        OwnedItem& given = made.Give(user.world, item.id, item.count);
        given.position = item.position;
        if (given.count == 0 && item.count > 1) given.count = item.count; // a dyed costume
    }
    const int bare = made.hp = made.MaxHp();
    if (more) more(user, made);
    if (made.hp == bare) made.hp = made.MaxHp(); // with what it was given
    return made.cid;
}

int Hero::AddTo(Server& server, const std::string& sessionToken) const {
    int cid = 0;
    server.Do([&](World& world) {
        try {
            for (User& user : world.users)
                if (user.token == sessionToken) cid = AddTo(user);
        } catch (const Refused&) {
        }
    });
    if (cid == 0) throw std::runtime_error("the sample world lacks the job, level, map or an item of " + name);
    return cid;
}
