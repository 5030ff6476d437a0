#pragma once
#include "sample/server/User.h"

/*
The packed account data that the client gets when it signs in: a sequence of groups. Each feature writes its own group,
in its own file:

    ACCOUNT_BLOCK(House, WriteHouse) { block.WriteInt(user.account->Of<House>().map); ... }

A group that no feature writes is all zeros.
*/
#define ACCOUNT_GROUPS(GROUP)                                      \
    GROUP(Owner, 5)                                                \
    GROUP(Unused, 1)                                               \
    GROUP(FreeDia, 4)                                              \
    GROUP(Friends, 10)                                             \
    GROUP(PetSlotTime, 8)                                          \
    GROUP(Mileage, 4)                                              \
    GROUP(MainCharacter, 4)                                        \
    GROUP(Honour, 4)                                               \
    GROUP(Board, 16)                                               \
    GROUP(Tutorial, 1)                                             \
    GROUP(Portals, 11)                                             \
    GROUP(House, 18)                                               \
    GROUP(PlayingAndResting, 12)                                   \
    GROUP(PetDraws, 17)                                            \
    GROUP(DayEnd, 4)                                               \
    GROUP(DailyMissions, 5)                                        \
    GROUP(GoalEvents, 65)                                          \
    GROUP(Packages, 2)                                             \
    GROUP(StorageSlots, 2)                                         \
    GROUP(PetSlots, 2)                                             \
    GROUP(Clock, 8)                                                \
    GROUP(Attendance, 3)                                           \
    GROUP(BlueDia, 8)                                              \
    GROUP(Dice, 12)                                                \
    GROUP(TodaysTrades, 2)                                         \
    GROUP(FirstVisits, 4)                                          \
    GROUP(BlueDraw, 8)                                             \
    GROUP(Nightmare, 35)                                           \
    GROUP(GuideQuests, 20)                                         \
    GROUP(PaidDia, 4)                                              \
    GROUP(Zone, 1)                                                 \
    GROUP(ChannelTime, 8)                                          \
    GROUP(Review, 1)

#define ACCOUNT_BLOCK(group, name)                                       \
    static void name(User& user, ByteArray& block);                      \
    static const BlockWriter writer_##name(BlockWriter::group, name);    \
    static void name([[maybe_unused]] User& user, ByteArray& block)

struct BlockWriter {
#define GROUP_NAME(name, bytes) name,
    enum Group { ACCOUNT_GROUPS(GROUP_NAME) };
#undef GROUP_NAME
    BlockWriter(Group group, void (*write)(User&, ByteArray&)); // throws if the group already has a writer
    static std::shared_ptr<ByteArray> Whole(User& user);        // throws if a group's length is wrong
};
