#pragma once
#include "ground/core/NamedEnum.h"

// Enums that the tables and the server store as plain numbers.

NAMED_ENUM(AttributeType, int,
    NONE = 0,
    WATER = 1,
    FIRE = 2,
    WIND = 3,
    EARTH = 4,
    DARK = 5,
    OTHERPLAYERS = 6,
)

NAMED_ENUM(MonsterType, int,
    HUMAN = 1,
    BEAST = 2,
    INSECT = 3,
    PLANTS = 4,
    UNDEAD = 5,
    MACHINE = 6,
    FAIRY = 7,
    DEVIL = 8,
)

NAMED_ENUM(WeaponType, int,
    None = 0,
    OHS = 1,
    Mace = 2,
    Knuckle = 3,
    THS = 4,
    Spear = 5,
    Staff = 6,
    Dagger = 7,
    Bow = 8,
    CrossBow = 9,
    DualBlade = 10,
    Guitar = 11,
    Gun = 12,
)

NAMED_ENUM(JobBaseType, int,
    ALL = 0,
    WARRIOR = 1,
    KNIGHT = 2,
    WIZARD = 3,
    EXPLORER = 4,
    WARLORD = 5,
    BLADER = 6,
    TEMPLEKNIGHT = 7,
    GUARDIAN = 8,
    SORCEROR = 9,
    ARTIST = 10,
    TREASUREHUNTER = 11,
    GUNSLINGER = 12,
    JOBEND = 13,
    SOCIAL_MOTION = 100,
)

NAMED_ENUM(GenderType, int,
    NONE = 0,
    MALE = 1,
    FEMALE = 2,
)

/// Whose side a character or monster is on; bits that can be combined.
NAMED_ENUM(Faction, int,
    None = 0,
    Player = 1,
    Monster = 2,
    OtherPlayer = 4,
    NPC = 8,
    Pet = 16,
    AllPlayers = 5,
)
constexpr Faction operator|(Faction a, Faction b) { return Faction(static_cast<int>(a) | static_cast<int>(b)); }
constexpr Faction operator&(Faction a, Faction b) { return Faction(static_cast<int>(a) & static_cast<int>(b)); }

/// The store that the app and its purchases come from; POLL_WORTH is the publisher's web shop.
NAMED_ENUM(eStoreType, int,
    GOOGLE = 0,
    APPLE = 1,
    T_STORE = 2,
    POLL_WORTH = 3,
)

/// The ways to sign in.
NAMED_ENUM(ePlatformType, int,
    NONE = 0,
    INPUT_LOGIN = 1,
    LINE = 2,
    FACE_BOOK = 3,
    GOOGLE_PLAY = 4,
    GAME_CENTER = 5,
    EMAIL = 6,
    POLL_WORTH = 7,
    TWITTER = 8,
    GUEST_MIGRATE = 97,
    GUEST_INPUT = 98,
    GUEST_LOGIN = 99,
    LOGIN_TXT = 100,
)
