#include "sample/server/field/Hero.h"

#include "ground/data/tables/jobs/CharStatusData.h"
#include "sample/server/Server.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/field/Room.h"

int Hero::AddTo(User& user) const {
    Belongings& own = Belongings::Of(user);
    const auto place = [this](OwnedCharacter& hero) {
        hero.PlaceAtBase(map);
        hero.x = x.value_or(hero.x);
        hero.y = y.value_or(hero.y);
        hero.hp = hero.MaxHp();
    };
    if (isResident && !own.characters.empty()) {
        place(own.characters.front());
        return own.characters.front().cid;
    }
    own.firstVisits = firstVisits ? 0 : -1;
    LoginRewards& rewards = user.account->Of<LoginRewards>();
    rewards.isPaused = !dailyGifts;
    rewards.isNew = false;
    OwnedCharacter& made = own.AddCharacter(user.world, name, job, gender);
    made.level = level;
    made.exp = made.Status().exppoint;
    made.gold = gold;
    place(made);
    for (const Item& item : items) {
        for (OwnedItem& worn : made.items)
            if (worn.position == item.position && worn.position > ITEM_POS::COS_INVEN) worn.position = ITEM_POS::INVEN;
        OwnedItem& given = made.Give(user.world, item.id, item.count);
        given.position = item.position;
        if (given.count == 0 && item.count > 1) given.count = item.count; // a dyed costume
    }
    const int bare = made.hp = made.MaxHp();
    if (more) more(user, made);
    if (made.hp == bare) made.hp = made.MaxHp(); // the equipment can raise the maximum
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
