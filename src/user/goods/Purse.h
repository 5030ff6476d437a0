#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

/// Connects a currency with its balance, which is Name() and SetName() of `Holder`. Put this line into the holder's
/// .cpp:
///     PURSE(GUILD_COIN, GuildManager::Instance, GuildCoin);
/// If the holder is null, the balance is 0 and can't be changed.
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
    static const Purse& Of(E_GIFT_TYPE kind); // throws ArgumentError if it isn't a currency

    E_GIFT_TYPE kind;
    Read read;
    Write write;
};
