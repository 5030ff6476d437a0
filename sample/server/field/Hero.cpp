#include "sample/server/field/Hero.h"

#include "ground/data/tables/jobs/CharStatusData.h"
#include "sample/server/Server.h"
#include "sample/server/field/Room.h"

static int Add(const Hero& hero, User& user) {
    Belongings& own = Belongings::Of(user);
    own.firstVisits = hero.firstVisits ? 0 : -1;
    OwnedCharacter& made = own.AddCharacter(user.world, hero.name, hero.job, hero.gender);
    made.level = hero.level;
    made.exp = made.Status().exppoint;
    made.gold = hero.gold;
    made.PlaceAtBase(hero.map);
    made.x = hero.x.value_or(made.x), made.y = hero.y.value_or(made.y);
    for (const Hero::Item& item : hero.items) {
        for (OwnedItem& worn : made.items)
            if (worn.position == item.position && worn.position > ITEM_POS::COS_INVEN) worn.position = ITEM_POS::INVEN;
        made.Give(user.world, item.id, item.count).position = item.position;
    }
    made.hp = made.MaxHp();
    if (hero.more) hero.more(user, made);
    return made.cid;
}

int Hero::AddTo(Server& server, const std::string& sessionToken) const {
    int cid = 0;
    server.Do([&](World& world) {
        try {
            for (User& user : world.users)
                if (user.token == sessionToken) cid = Add(*this, user);
        } catch (const Refused&) {
        }
    });
    if (cid == 0) throw std::runtime_error("the sample world lacks the job, level, map or an item of " + name);
    return cid;
}
