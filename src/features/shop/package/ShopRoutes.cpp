#include "features/shop/package/ShopRoutes.h"
#include "ground/ui/framework/manager/UIControlType.h"

#include "features/costume/CostumeWindows.h"
#include "features/gacha/GachaShopService.h"
#include "features/shop/cash/CashShopService.h"
#include "features/shop/package/HotPackageManager.h"
#include "features/tutorial/TutorialManager.h"
#include "game/Window.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using W = UIControlType;
using enum ShopTabType;

namespace {

using Window = Ref<OrvaneUIControl>;

struct Route {
    ShopTabType first, last; // the tabs that lead there
    Window (*open)();
};

bool IsOpen(eGuideTutorial content) { return TutorialManager::Instance()->GetOpenContents(content, true); }
Window OpenBeautyShop() { return Window_Beauty_Shop::Open(BeautyShopType::COSTUME); }
Window GachaShop() { return OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType()); }
Window CashShop() { return OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()); }

const Route routes[] = {
    {GachaShop_Pet, GachaShop_Item, GachaShop},
    {CashShop_Dia, CashShop_Mileage, CashShop},
    {GachaShop_Costume, GachaShop_Costume, GachaShop},
    {CashShop_Buff, CashShop_BluDia, CashShop},
    {BeautyShop_Face, BeautyShop_Dying, OpenBeautyShop},
    {BeautyShop_Costume, BeautyShop_SocialMotion, OpenBeautyShop},
    {PackageShop_Custom, PackageShop_Level, [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_PACKAGESHOP); }},
    {Bingo, Bingo, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_BINGO); }},
    {MonsterBook, MonsterBook, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_MONSTER_BOOK); }},
    {ConnectionReward, ConnectionReward, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_CONNECT_REWARD); }},
    {ElisionNavi, ElisionNavi, [] { return OrvaneUIManager::OpenUIControl(std::make_shared<CreateData>(W::GAME_POPUP_NIGHTMARE_NAVI)); }},
    {DailyMission, DailyMission, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_DAILYMISSION); }},
    {Achievement, Achievement, [] { return IsOpen(eGuideTutorial::Achieve) ? OrvaneUIManager::OpenUIControl(W::GAME_POPUP_ACHIEVEMENT) : nullptr; }},
    {GuideAchieve, GuideAchieve, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_GUIDE_ACHIEVE); }},
    {DayDungeon, DayDungeon, [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_DAY_DUNGEON); }},
    {MultiDungeon, MultiDungeon, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_DUNGEON_SELECT); }},
    {MonsterTower, MonsterTower, [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_INFINITE_TOWER); }},
    {EllyDungeon, EllyDungeon, [] { return OrvaneUIManager::OpenUIControl(W::WINDOW_EXP_DUNGEON); }},
    {Friend, Friend, [] { return IsOpen(eGuideTutorial::Friend) ? OrvaneUIManager::OpenUIControl(W::GAME_POPUP_FRIEND) : nullptr; }},
    {Event, Event, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_EVENTBOARD); }},
    {HotPackage, HotPackage, [] { return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Hot_Package>()); }},
    {DailyBonus, DailyBonus, [] { return OrvaneUIManager::OpenUIControl(W::DAILY_BONUS_POPUP); }},
    {GroupPurchase, GroupPurchase, [] { return OrvaneUIManager::OpenUIControl(W::GAME_POPUP_GROUP_PURCAHSE_UI); }},
};

} // namespace

void GoToShopWithShopTab(ShopTabType tab) {
    for (const Route& route : routes)
        if (route.first <= tab && tab <= route.last) {
            const Window window = route.open();
            if (const auto shop = dynamic_cast<IShop*>(window.Get())) shop->ChangeShop(tab);
            return;
        }
}
