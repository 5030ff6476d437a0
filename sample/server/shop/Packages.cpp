#include "sample/server/shop/Packages.h"

#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/tables/shops/CashPaymentGoodsData.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/Happened.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/shop/Products.h"

using PackageType = CashShopData::PackageType;
using enum E_GIFT_TYPE;

static constexpr int Store = 936901, Thanks = 936902; // texts of the mail

static void Mail(User& user, GiftData gift) {
    gift.whois_id = Store;
    gift.contents_id = Thanks;
    SendLetter(user.world, *user.account, gift);
}

static std::vector<CashPaymentGoodsData> Goods(auto matches) {
    std::vector<CashPaymentGoodsData> found;
    for (const CashPaymentGoodsData& row : SampleTable<&CashPaymentGoodsData::id>("RealCashGoods").Rows())
        if (matches(row)) found.push_back(row);
    return found;
}
static auto GoodsOf(const CashShopData& product) {
    return Goods([&](const CashPaymentGoodsData& row) {
        return row.group_id == product.realcash_goods_guroup_id && row.everyday_goods_group_id < 1;
    });
}

// Delivering paid products

static std::vector<GiftData> GiftsOf(const CashShopData& product) {
    const std::map<int, E_GIFT_TYPE> currencies{{7, REAL_CASH}, {9, GOLD}, {10, BLUE_DIA}, {18, HP_POTION}};
    if (const auto currency = currencies.find(product.goods_type); currency != currencies.end())
        return {{currency->second, 0, product.drop_value}};
    if (product.goods_type == 19 || product.goods_type == 20)
        return {{ITEM, product.drop_list_id, std::max(product.drop_value, 1)}};
    std::vector<GiftData> gifts;
    for (const CashPaymentGoodsData& row : GoodsOf(product))
        if (const E_GIFT_TYPE kind{row.goods_type};
            kind < EVERYDAY_GOODS || kind > PAY_INVEN_EXPAND) // the goods between these two only unlock something
            gifts.emplace_back(kind, row.goods_id, row.goods_cnt);
    return gifts;
}

static void SendDailyGoods(User& user, int group, int day) {
    for (const CashPaymentGoodsData& row : Goods([&](const CashPaymentGoodsData& each) {
             return each.everyday_goods_group_id == group && each.everyday_count == day;
         }))
        Mail(user, {static_cast<E_GIFT_TYPE>(row.goods_type), row.goods_id, row.goods_cnt});
}

uint8_t GrantPaid(User& user, OwnedCharacter& buyer, const CashShopData& product) {
    for (const GiftData& gift : GiftsOf(product)) {
        Mail(user, gift);
        if (gift.Kind() == REAL_CASH || gift.Kind() == DIA) Happened(user, Deeds::Charge, gift.item_count);
    }
    if (NoteFirstPurchase(user, product))
        if (const auto gifts = GiftsOf(product); gifts.size() == 1)
            Mail(user, {gifts[0].Kind() == REAL_CASH ? DIA : gifts[0].Kind(), gifts[0].gift,
                        product.drop_value * product.first_rate / 1000});
    if (const int points = product.MileageInAll()) Mail(user, {MILEAGE, 0, points});
    auto& owned = OwnedPackages::Of(user);
    auto& steps = buyer.Of<CollectedSteps>();
    const auto ifPlayed = [&](E_GIFT_TYPE kind) {
        return &buyer == &PlayedBy(user) ? static_cast<uint8_t>(kind) : uint8_t{};
    };
    switch (product.GetPackageType()) {
    case PackageType::Start:
        steps.bought |= 1;
        buyer.openedSlots =
            static_cast<uint8_t>(Basis(BasisType::INVEN_MAX_SLOT) - Basis(BasisType::INVEN_DEFAULT_SLOT));
        return ifPlayed(PAY_INVEN_EXPAND);
    case PackageType::IlIlDia:
        owned.hasGoodsToday = false;
        owned.days = 1; // the first day's goods are sent immediately
        owned.lastDay = static_cast<uint8_t>(GoodsOf(product).at(0).everyday_lastday);
        SendDailyGoods(user, GoodsOf(product).at(0).everyday_group_id, 1);
        return static_cast<uint8_t>(EVERYDAY_GOODS);
    case PackageType::Scenario:
        owned.questPurchases++;
        steps.quest = 0;
        return ifPlayed(PAY_MAIN_QUEST_GOODS);
    case PackageType::LevelDalseong:
        owned.levelPurchases++;
        steps.level = 0;
        return ifPlayed(PAY_LEVEL_GOODS);
    default: return 0;
    }
}

void CheckPackage(User& user, const CashShopData& product) {
    const auto& owned = OwnedPackages::Of(user);
    const auto& steps = PlayedBy(user).Of<CollectedSteps>();
    const std::map<PackageType, bool> has{{PackageType::Start, steps.bought & 1},
                                          {PackageType::IlIlDia, owned.days > 0},
                                          {PackageType::Scenario, owned.questPurchases > 0},
                                          {PackageType::LevelDalseong, owned.levelPurchases > 0}};
    const auto found = has.find(product.GetPackageType());
    if (found != has.end() && found->second) throw Refused{ResultCode::BUY_LIMITED};
}

// Collecting later goods

/// The package ends one day after the last goods were collected.
OwnedPackages& OwnedPackages::Of(User& user) {
    OwnedPackages& own = user.account->Of<OwnedPackages>();
    const long long today = ServerDay(user.world);
    if (std::exchange(own.day, today) == today) return own;
    own.hasGoodsToday = own.days > 0 && own.days < own.lastDay;
    if (!own.hasGoodsToday) own.days = 0;
    return own;
}

COMMAND(REQUEST_EVERYDAY_GOODS_GET) {
    auto& owned = OwnedPackages::Of(user);
    const auto package = Goods([&](const CashPaymentGoodsData& row) { return row.id == request.GetInt("1"); });
    if (!owned.hasGoodsToday || package.empty()) throw Refused{ResultCode::NOT_EXISTS};
    owned.hasGoodsToday = false;
    SendDailyGoods(user, package[0].everyday_group_id, ++owned.days);
}

/// Steps have to be collected in order. The table contains their conditions.
static void CollectStep(User& user, eQuestType type, int16_t& last, int step, int reached) {
    if (last < 0 || step != last + 1) throw Refused{ResultCode::NOT_VALUE};
    for (const QuestData& row : SampleTable<&QuestData::quest_id>().Rows())
        if (row.eQuestType() == type && row.quest_complete_type_id_01 == step) {
            if (reached < row.quest_complete_count_01) throw Refused{ResultCode::NOT_VALUE};
            for (const GiftData& gift : row.GetRewards()) Mail(user, gift);
            last = static_cast<int16_t>(step);
            return;
        }
    throw Refused{ResultCode::NOT_EXISTS};
}

COMMAND(REQUEST_PAY_LEVEL_REWARD) {
    OwnedCharacter& character = PlayedBy(user);
    CollectStep(user, eQuestType{11}, character.Of<CollectedSteps>().level, request.GetInt("1"), character.level);
}
COMMAND(REQUEST_PAY_MAIN_QUEST_REWARD) {
    OwnedCharacter& character = PlayedBy(user);
    const auto& held = character.Of<QuestLog>().held;
    const auto story = held.find(eQuestPositionType::MAIN);
    const int chapter = story == held.end() ? 0 : story->second.row->quest_title_count;
    CollectStep(user, eQuestType{10}, character.Of<CollectedSteps>().quest, request.GetInt("1"), chapter - 1);
}

// Limited-time offers

LimitedOffers::Offer* LimitedOffers::Live(int product, long long now) {
    for (Offer& each : all)
        if (each.product == product && each.endsAt > now && !each.isSoldOut) return &each;
    return nullptr;
}

void StartLimitedOffer(User& user, int product, double hours) {
    auto& offers = user.account->Of<LimitedOffers>().all;
    const long long end = user.world.Now() + static_cast<long long>(hours * 3'600'000);
    offers.push_back({static_cast<int>(offers.size()) + 1, product, end});
    user.Send(Protocol::RESULT_USER_LIMITED_PACKAGE_START, Keys({{"1", Keys({{"3", int64_t{end}}})}}));
}

void OfferToNewcomer(User& user, int level) {
    constexpr int offer = 402, Level = 2, hours = 24;
    const bool isNew = user.account->Of<LimitedOffers>().all.empty();
    if (user.world.Of<NewcomersOffer>().on && level >= Level && isNew) StartLimitedOffer(user, offer, hours);
}

COMMAND(REQUEST_USER_LIMITED_PACKAGE_LIST) {
    const auto listed = std::make_shared<GSArray>();
    for (const auto& each : user.account->Of<LimitedOffers>().all)
        if (each.endsAt > user.world.Now())
            listed->AddGSObject(
                Keys({{"1", each.index}, {"2", each.product}, {"3", int64_t{each.endsAt}}, {"4", each.isSoldOut}}));
    reply.PutGSArray("1", listed);
}

// What a client gets on entering

ACCOUNT_BLOCK(Packages, WritePackages) {
    const auto& owned = OwnedPackages::Of(user);
    block.WriteByte(owned.questPurchases);
    block.WriteByte(owned.levelPurchases);
}

void TellOfPackages(User& user, GSObject& userInfo) {
    const auto& owned = OwnedPackages::Of(user);
    if (owned.days == 0) return;
    const auto daily = std::make_shared<GSArray>();
    daily->AddGSObject(Keys({{"2", owned.hasGoodsToday}, {"3", owned.days}}));
    userInfo.PutGSArray("eg", daily);
}

ON_FIELD(Join, TellOfPackageSteps) {
    const auto& steps = PlayedBy(user).Of<CollectedSteps>();
    const Record& own = message.GetGSObject("1");
    if (steps.quest >= 0) own->PutShort("63", steps.quest);
    if (steps.level >= 0) own->PutShort("64", steps.level);
    own->PutByte("65", steps.bought);
}

ON_FIELD(Join, TellOfLimitedOffers) {
    std::vector<int64_t> ends;
    for (const auto& each : user.account->Of<LimitedOffers>().all)
        if (each.endsAt > user.world.Now() && !each.isSoldOut) ends.push_back(each.endsAt);
    message.PutLongArray("lp", ends);
}
