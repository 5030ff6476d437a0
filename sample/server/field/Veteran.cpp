#include "sample/server/field/Veteran.h"

#include "sample/server/User.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/field/WelcomeVeteran.h"

static auto& Gifts() {
    static std::vector<void (*)(User&, OwnedCharacter&)> gifts;
    return gifts;
}
VeteranGift::VeteranGift(void (*give)(User&, OwnedCharacter&)) { Gifts().push_back(give); }

VETERAN(FillThePurse) {
    constexpr int plenty = 5'000'000;
    Belongings& own = Belongings::Of(user);
    own.freeDia = own.paidDia = own.mileage = plenty;
    own.blueDia = plenty;
    hero.gold = 20 * plenty;
    hero.openedSlots = 200;
}

Hero Veteran() {
    return {.name = "Rowan", .level = 60, .more = [](User& user, OwnedCharacter& hero) {
                for (const auto give : Gifts()) give(user, hero);
            }};
}

Hero SecondVeteran() {
    Hero hero = Veteran();
    hero.name = "Briar";
    hero.gender = 2;
    hero.x = 690;
    return hero;
}

void WelcomeVeteran(User& user) {
    if (!user.world.Of<VeteransOnly>().on || !Belongings::Of(user).characters.empty()) return;
    bool isFirst = true;
    for (auto& [id, account] : user.world.accounts)
        for (const OwnedCharacter& each : account.Of<Belongings>().characters) isFirst &= each.name != Veteran().name;
    Hero hero = isFirst ? Veteran() : SecondVeteran();
    hero.dailyGifts = true;
    hero.AddTo(user);
    user.account->Of<LoginRewards>().isNew = true; // so that of the day's gifts only the board greets
}
