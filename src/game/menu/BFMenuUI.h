#pragma once
#include "ground/core/NamedEnum.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class BFMenuUIData;
class BFMenuUIView;
class Kit2dUIItem;
class TutorialButton;
enum class TutorialTag : int;

/// The field's menu: two rows of entries, and of containers that unfold more. BFMenuUIData says which stand where; how
/// each looks and what it opens is a row in MenuEntries.cpp.
class BFMenuUI : public OrvaneUIPopup {
public:
    NAMED_MEMBER_ENUM(MenuItemType, int, Container, HotTime, BeautyShop, GachaShop, CashShop, PackageShop,
                      AchievingGuide, GroupPurchase, Exchange, Event, Minimap, GameSetting, MyRoom, Dungeon, PVP,
                      CostumeBook, Achievement, DailyMission, Ranking, Book, GuildShop, Guild, Friend, SkillTree,
                      SkillEquiptment, BattleSetting, Bluetooth, Line, Facebook, Attendance, ConnectReward, RestReward,
                      Bingo, NaverCafe, AccountLinkAchievement, Quest, ItemInven, PetInven, Mail, CharStat,
                      NightmareQuest, NightmareExchange, ReturnMap, DirectCraft, ShopMenu, ChallengeMenu, DungeonMenu,
                      BookMenu, PetBook, MonsterBook, ItemBook, DayDungeon, MultiDuneon, MonsterTower,
                      ResourceDungeon, )

    /// Does what the entry stands for, or tells the player why not. Gives the window or message that came, if any.
    static Ref<OrvaneUIControl> OpenUI(MenuItemType type);
    static void OpenDisablePopup(); // "not here"

    Ref<TutorialButton> GetTutoButton(TutorialTag tag) const;
    Ref<Kit2dUIItem> GetTutoContainerButton(MenuItemType type) const; // of the first container that holds the entry

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OnClickMenuItem(MenuItemType type);
    void OnClickContainer(int instanceID, int containerID);
    void OpenCorrespondingUI(MenuItemType type);
    void Fold();

    Ref<BFMenuUIView> View;
    Ref<BFMenuUIData> settings;
    std::vector<MenuItemType> transparencyTypes; // the menu hides while their window is open
    int nowShowingContainer = -1;
};

using MenuItemType = BFMenuUI::MenuItemType;
