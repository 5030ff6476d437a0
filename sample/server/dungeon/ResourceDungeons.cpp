#include "sample/server/dungeon/ResourceDungeons.h"

#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "sample/server/Basis.h"
#include "sample/server/dungeon/SoloStages.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/Charge.h"

using enum ResourceDungeons::Kind;
using Kind = ResourceDungeons::Kind;

ResourceDungeons& ResourceDungeons::Of(User& user) {
    ResourceDungeons& own = PlayedBy(user).Of<ResourceDungeons>();
    for (const Kind kind : {Exp, Elly}) own[kind].Renew(user.world, Basis(BasisType::EG_DUNGEON_TICKET_COUNT));
    return own;
}

int16_t ResourceDungeons::Digits() const {
    return static_cast<int16_t>(elly.bought * 1000 + exp.bought * 100 + elly.left * 10 + exp.left);
}

namespace {

Kind KindOf(const InfiniteTowerData& stage) { return stage.floor_seq > 4000 ? Elly : Exp; }

void StartResourceDungeon(User& user, const Request& request, GSObject& reply) {
    const InfiniteTowerData& stage = SoloStages::Named(request.GetInt("1"), 3001, 5000);
    const bool canEnter = PlayedBy(user).level >= stage.ed_level && ResourceDungeons::Of(user)[KindOf(stage)].left > 0;
    if (!canEnter) throw Refused{ResultCode::DUNGEON_NOT_START_CONDITION};
    SoloStages::Start(user, stage, reply);
    Happened(user, KindOf(stage) == Exp ? Deeds::ExpDungeonEntry : Deeds::EllyDungeonEntry);
}

} // namespace

COMMAND(EG_DUNGEON_INFO) { reply.PutShort("1", ResourceDungeons::Of(user).Digits()); }
COMMAND(EG_DUNGEON_START) { StartResourceDungeon(user, request, reply); }
COMMAND(REQUEST_EG_DUNGEON_RESTART) { StartResourceDungeon(user, request, reply); }

COMMAND(EG_DUNGEON_END) {
    const InfiniteTowerData* stage = SoloStages::End(user, request, reply);
    if (!stage) return;
    int& left = ResourceDungeons::Of(user)[KindOf(*stage)].left;
    left = std::max(left - 1, 0);
    SoloStages::Pay(user, *stage, reply);
    Happened(user, KindOf(*stage) == Exp ? Deeds::ExpDungeonClear : Deeds::EllyDungeonClear);
}

COMMAND(EG_DUNGEON_CNT_BUY) {
    const Kind kind{request.GetByte("1")};
    if (kind != Exp && kind != Elly) throw Refused{ResultCode::NOT_VALUE};
    ResourceDungeons& own = ResourceDungeons::Of(user);
    DailyEntries& entries = own[kind];
    const int limit = Basis(kind == Exp ? BasisType::E_DUNGEON_BUY_TICKET : BasisType::G_DUNGEON_BUY_TICKET);
    const int price = Basis(BasisType::EG_DUNGEON_PAY) * (entries.bought + 1);
    if (entries.left > 0 || entries.bought >= limit) throw Refused{ResultCode::BUY_LIMITED};
    if (request.GetInt("2") != price) throw Refused{ResultCode::NOT_VALUE};
    Charge(user, ePayType::DIA, price);
    entries.left = Basis(BasisType::EG_DUNGEON_TICKET_COUNT);
    entries.bought++;
    reply.PutShort("1", own.Digits());
}
