#include "sample/server/field/Veteran.h"

#include "sample/server/User.h"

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
