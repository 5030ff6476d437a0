#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

/// Where a currency is kept: as Name and SetName of its holder, whose file has the row:
///     PURSE(GUILD_COIN, GuildManager::Instance, GuildCoin);
/// While the holder is absent it reads as 0 and can't be written.
#define PURSE(kind, Holder, Name)                                                                                \
    static const Purse purse_##kind(                                                                             \
        E_GIFT_TYPE::kind,                                                                                       \
        []() -> int64_t {                                                                                        \
            const auto holder = Holder();                                                                        \
            return holder ? holder->Name() : 0;                                                                  \
        },                                                                                                       \
        [](int64_t balance) {                                                                                    \
            if (const auto holder = Holder()) holder->Set##Name(static_cast<decltype(holder->Name())>(balance)); \
        })

struct Purse {
    using Read = int64_t (*)();
    using Write = void (*)(int64_t balance);
    Purse(E_GIFT_TYPE kind, Read read, Write write);
    static const Purse& Of(E_GIFT_TYPE kind); // throws ArgumentError for a kind that is no currency

    E_GIFT_TYPE kind;
    Read read;
    Write write;
};
