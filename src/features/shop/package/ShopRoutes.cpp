/*
 * Finds the window that holds a shop tab and opens it on that tab. A constant table pairs ranges
 * of tabs with a function that opens a window and, for some, with content that must be unlocked
 * first. Both public functions look a tab up in that table through RouteTo and judge its gate
 * through IsOpen; one only reports the result, the other also tells the player and then opens the
 * window. Nothing is stored between calls.
 */
#include "features/shop/package/ShopRoutes.h"

#include "game/Window.h"
#include "game/events/HotPackageManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/CashShopService.h"
#include "user/requests/CostumeWindows.h"
#include "user/requests/GachaShopService.h"
#include "user/requests/IShop.h"

using Tab = ShopTabType;
using W = UIControlType;

namespace {

using Window = Ref<OrvaneUIControl>;

// Both ends of the range are included, and tabs are compared by their enum values. Inserting or
// reordering values in ShopTabType can therefore move a tab into or out of a range here.
struct Route {
    ShopTabType first, last; // the range of tabs in that window
    Window (*open)();
    std::optional<eGuideTutorial> gate = {}; // content that must be unlocked
};

Window OpenBeautyShop() { return Window_Beauty_Shop::Open(BeautyShopType::COSTUME); }
// The service is asked at each call, so which gacha window opens is decided at that moment and not
// when the table is built. CashShop does the same.
Window GachaShop() { return OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType()); }
Window CashShop() { return OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()); }

// The first matching row wins, so a range that overlaps an earlier one never gets the shared tabs.
// Rows without a fourth entry have no gate and count as unlocked.
const Route routes[] = {
    {Tab::GachaShop_Pet, Tab::GachaShop_Item, GachaShop},
    {Tab::CashShop_Dia, Tab::CashShop_Mileage, CashShop},
    {Tab::GachaShop_Costume, Tab::GachaShop_Costume, GachaShop},
    {Tab::CashShop_Buff, Tab::CashShop_BluDia, CashShop},
    {Tab::BeautyShop_Face, Tab::BeautyShop_Dying, OpenBeautyShop},
    {Tab::BeautyShop_Costume, Tab::BeautyShop_SocialMotion, OpenBeautyShop},
    {Tab::PackageShop_Custom, Tab::PackageShop_Level,
     [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_PACKAGESHOP); }},
    {Tab::Bingo, Tab::Bingo, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_BINGO); }},
    {Tab::MonsterBook, Tab::MonsterBook,
     [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_MONSTER_BOOK); }, eGuideTutorial::MonsterBook},
    {Tab::ConnectionReward, Tab::ConnectionReward,
     [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_CONNECT_REWARD); }},
    {Tab::ElisionNavi, Tab::ElisionNavi,
     [] { return OrvaneUIManager::OpenUIControl(std::make_shared<CreateData>(W::GAME_POPUP_NIGHTMARE_NAVI)); }},
    {Tab::DailyMission, Tab::DailyMission, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_DAILYMISSION); }},
    {Tab::Achievement, Tab::Achievement,
     [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_ACHIEVEMENT); }, eGuideTutorial::Achieve},
    {Tab::GuideAchieve, Tab::GuideAchieve, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_GUIDE_ACHIEVE); }},
    {Tab::DayDungeon, Tab::DayDungeon,
     [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_DAY_DUNGEON); }, eGuideTutorial::Dungeon},
    {Tab::MultiDungeon, Tab::MultiDungeon,
     [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_DUNGEON_SELECT); }, eGuideTutorial::Dungeon},
    {Tab::MonsterTower, Tab::MonsterTower,
     [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_INFINITE_TOWER); }, eGuideTutorial::Dungeon},
    {Tab::EllyDungeon, Tab::EllyDungeon,
     [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_EXP_DUNGEON); }, eGuideTutorial::Dungeon},
    {Tab::Friend, Tab::Friend,
     [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_FRIEND); }, eGuideTutorial::Friend},
    {Tab::Event, Tab::Event, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_EVENTBOARD); }},
    {Tab::HotPackage, Tab::HotPackage,
     [] { return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Hot_Package>()); }},
    {Tab::DailyBonus, Tab::DailyBonus, [] { return OrvaneUIManager::OpenUIControl(W::DAILY_BONUS_POPUP); }},
    {Tab::GroupPurchase, Tab::GroupPurchase,
     [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_GROUP_PURCAHSE_UI); }},
};

// Returns a pointer into the constant table, which stays valid for the whole run, or null if no
// range contains the tab.
const Route* RouteTo(ShopTabType tab) {
    const auto leadsThere = [=](const Route& each) { return each.first <= tab && tab <= each.last; };
    const auto found = std::ranges::find_if(routes, leadsThere);
    return found == std::end(routes) ? nullptr : found;
}

// A missing route and a route without a gate both count as open, and the tutorial manager is asked
// only when there is a gate.
bool IsOpen(const Route* route, bool tellsWhyNot) {
    return !route || !route->gate || TutorialManager::Instance()->GetOpenContents(*route->gate, tellsWhyNot);
}

} // namespace

// Passes false so that merely asking shows the player nothing. A tab without a route is reported
// as open too.
bool IsShopTabOpen(ShopTabType tab) { return IsOpen(RouteTo(tab), false); }

void GoToShopWithShopTab(ShopTabType tab) {
    const Route* route = RouteTo(tab);
    // The null test is needed in addition to IsOpen, which accepts a null route; without it the
    // next line would dereference null.
    if (!route || !IsOpen(route, true)) return;
    const Window window = route->open();
    // Windows that don't implement IShop, or a null window, make the cast yield null. They are
    // left as they opened, without a tab being selected.
    if (const auto shop = dynamic_cast<IShop*>(window.Get())) shop->ChangeShop(tab);
}
