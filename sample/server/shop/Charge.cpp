#include "sample/server/shop/Charge.h"

#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"

#include <stdexcept>

static auto& Purses() {
    static std::map<ePayType, Purse::Spend> purses;
    return purses;
}
Purse::Purse(ePayType currency, Spend spend) {
    if (!Purses().emplace(currency, spend).second) throw std::logic_error("this currency is kept elsewhere");
}

static void Take(auto& balance, int price, const ResultCode* shortage) {
    if (balance < price) throw Refused{shortage};
    balance -= price;
}
static void SpendDia(User& user, int price) {
    Belongings::Of(user).SpendDia(price);
    Happened(user, Deeds::DiaSpending, price);
}
static void SpendBlueDia(User& user, int price) {
    Take(Belongings::Of(user).blueDia, price, ResultCode::NOT_ENOUGHT_DIA);
    Happened(user, Deeds::BlueDiaSpending, price);
}
static void SpendMileage(User& user, int price) {
    Take(Belongings::Of(user).mileage, price, ResultCode::NOT_ENOUGHT_MILEAGE);
}
static const Purse purses[] = {
    {ePayType::DIA, SpendDia},
    {ePayType::ELLY, [](User& user, int price) { Take(PlayedBy(user).gold, price, ResultCode::NOT_ENOUGHT_GOLD); }},
    {ePayType::MILEAGE, SpendMileage},
    {ePayType::BLUE_DIA, SpendBlueDia},
};

void Charge(User& user, ePayType currency, int price) {
    const auto purse = Purses().find(currency);
    if (price < 0 || purse == Purses().end()) throw Refused{ResultCode::NOT_VALUE};
    purse->second(user, price);
}
