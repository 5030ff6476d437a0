#include "game/hud/menu/MenuEntries.h"

#include "features/tutorial/TutorialButton.h"

const MenuEntry& MenuEntry::Of(MenuItemType type) {
    using enum MenuItemType;
    using enum E_SHORTCUT_ORDER_TYPE;
    using T = TutorialTag;
    static const Badges shops{GACHA, PACKAGE, BEAUTY_SHOP, CASH_SHOP};
    static const Badges challenges{DAILYMISSION, QUEST, ACHIEVEMENT, GUIDE_ACHIEVEMENT, BINGO};
    // clang-format off
    static const MenuEntry rows[] = {
        {Container},
        {HotTime,                "Newmenu_hottime",        269542, {HOTTIME}, {HOTTIME}, T::HotTime},
        {BeautyShop,             "Newmenu_beauty",         260924, {BEAUTY_SHOP}, {BEAUTY_SHOP}},
        {GachaShop,              "Newmenu_gachashop",      260925, {GACHA}, {GACHA}, T::Gacha},
        {CashShop,               "Newmenu_cashshop",       260926, {CASH_SHOP}, {CASH_SHOP}},
        {PackageShop,            "Newmenu_package_shop",   262439, {PACKAGE}, {PACKAGE}},
        {AchievingGuide,         "Newmenu_guide_ach",      263677, {GUIDE_ACHIEVEMENT}, {GUIDE_ACHIEVEMENT}},
        {GroupPurchase,          "Newmenu_group_purchase", 263754, {}, {GROUP_PURCHASE}},
        {Exchange,               "Newmenu_trade",          263350},
        {Event,                  "Newmenu_event",          260109, {EVENT}, {EVENT}},
        {Minimap,                "Newmenu_minimap",        261919},
        {GameSetting,            "Newmenu_setting",        260931},
        {MyRoom,                 "Newmenu_myroom",         260938, {HOUSING}, {HOUSING}, T::Housing},
        {Dungeon,                "Newmenu_dungeon",        260932, {DUNGEON}, {DUNGEON}},
        {PVP,                    "Newmenu_pvp",            260933, {BATTLE}},
        {CostumeBook,            "Newmenu_costume_book",   263948},
        {Achievement,            "Newmenu_acheive",        260914, {ACHIEVEMENT}, {ACHIEVEMENT}},
        {DailyMission,           "Newmenu_daily_mission",  262137, {DAILYMISSION}, {DAILYMISSION}},
        {Ranking,                "Newmenu_ranking",        262423},
        {Book,                   "Newmenu_book",           260917, {MONSTERBOOK}, {MONSTERBOOK}},
        {GuildShop,              "Newmenu_guildshop",      263428},
        {Guild,                  "Newmenu_guild",          260936, {GUILD}, {GUILD}},
        {Friend,                 "Newmenu_friends",        260937, {COMMUNITY}},
        {SkillTree,              "Newmenu_skill",          262140, {SKILLTREE}, {SKILLTREE}, T::SkillTree},
        {SkillEquiptment,        "Newmenu_skill_batcher",  262141, {SKILL}, {SKILL}, T::SkillBatch},
        {BattleSetting,          "Newmenu_battle_setting", 263650},
        {Bluetooth,              "Newmenu_bluetooth",      269543},
        {Line,                   "Newmenu_line",           269544},
        {Facebook,               "Newmenu_facebook",       269545},
        {Attendance,             "Newmenu_login_bonus",    261007},
        {ConnectReward,          "Newmenu_connect_bonus",  260360, {CONNECTREWARD}, {CONNECTREWARD}},
        {RestReward,             "Newmenu_rest_reward",    260908, {RESTREWARD}, {RESTREWARD}},
        {Bingo,                  "Newmenu_bingo",          260916, {BINGO}, {BINGO}},
        {NaverCafe,              "Newmenu_naver",          269546},
        {AccountLinkAchievement, "Newmenu_ios_gamecenter", 269547},
        {Quest,                  "Newmenu_quset",          260915, {QUEST}, {QUEST}},
        {ItemInven,              "Newmenu_item_inven",     260920, {ITEM}, {ITEM}, T::ItemInventory},
        {PetInven,               "Newmenu_pet_inven",      260921, {PET}, {PET}, T::PetInventory},
        {Mail,                   "Newmenu_mail",           260922, {MAIL}, {MAIL}},
        {CharStat,               "scene_icon_50",          260980},
        {NightmareQuest,         "morp_seed_s",            269491},
        {NightmareExchange,      "Morp_shop",              269485},
        {ReturnMap,              "scene_icon_77",          260918},
        {DirectCraft,            "menu_craft",             917230},
        {ShopMenu,               "scene_icon_205",         269709, shops, shops, T::ShopMenu},
        {ChallengeMenu,          "scene_icon_193",         269663, challenges, challenges},
        {DungeonMenu,            "Newmenu_dungeon",        260932, {DUNGEON}, {DUNGEON}},
        {BookMenu,               "Newmenu_book",           261015, {MONSTERBOOK}, {MONSTERBOOK}},
        {MonsterBook,            "",                       0,      {MONSTERBOOK}},
    };
    // clang-format on
    const auto found = std::ranges::find(rows, type, &MenuEntry::type);
    return found == std::end(rows) ? rows[0] : *found;
}
