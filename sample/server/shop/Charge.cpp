#include "sample/server/shop/Charge.h"

#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"

#include <stdexcept>

static auto& Purses() {
    static std::map<ePayType, std::pair<Purse::Held, Purse::Spend>> purses;
    return purses;
}
Purse::Purse(ePayType currency, Held held, Spend spend) {
    if (!Purses().emplace(currency, std::pair(held, spend)).second)
        throw std::logic_error("this currency is kept elsewhere");
}

static Purse::Funds HeldDia(User& user) {
    const Belongings& own = Belongings::Of(user);
    return {int64_t{own.freeDia} + own.paidDia, ResultCode::NOT_ENOUGHT_DIA};
}
static void SpendDia(User& user, int price) {
    Belongings& own = Belongings::Of(user);
    const int free = std::min(own.freeDia, price); // free diamonds first
    own.freeDia -= free;
    own.paidDia -= price - free;
    Happened(user, Deeds::DiaSpending, price);
}
static void SpendBlueDia(User& user, int price) {
    Belongings::Of(user).blueDia -= price;
    Happened(user, Deeds::BlueDiaSpending, price);
}
static const Purse purses[] = {
    {ePayType::DIA, HeldDia, SpendDia},
    {ePayType::BLUE_DIA,
     [](User& user) { return Purse::Funds{Belongings::Of(user).blueDia, ResultCode::NOT_ENOUGHT_DIA}; }, SpendBlueDia},
    {ePayType::ELLY, [](User& user) { return Purse::Funds{PlayedBy(user).gold, ResultCode::NOT_ENOUGHT_GOLD}; },
     [](User& user, int price) { PlayedBy(user).gold -= price; }},
    {ePayType::MILEAGE,
     [](User& user) { return Purse::Funds{Belongings::Of(user).mileage, ResultCode::NOT_ENOUGHT_MILEAGE}; },
     [](User& user, int price) { Belongings::Of(user).mileage -= price; }},
};

static Purse::Spend Spending(User& user, ePayType currency, int price) {
    const auto purse = Purses().find(currency);
    if (price < 0 || purse == Purses().end()) throw Refused{ResultCode::NOT_VALUE};
    const auto& [held, spend] = purse->second;
    if (const Purse::Funds funds = held(user); funds.held < price) throw Refused{funds.shortage};
    return spend;
}
void Charge(User& user, ePayType currency, int price) { Spending(user, currency, price)(user, price); }
void RequireFunds(User& user, ePayType currency, int price) { Spending(user, currency, price); }
