#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/server/account/Records.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Sight.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"

/// A window that is open while levels, gold and items change must show the same as if it were opened afterwards. If one
/// fails, add the missing `Follow` to it.
class OpenWindowsTest : public FieldTest {
protected:
    /// The texts, pictures and disabled buttons of a window.
    static std::multiset<std::string> Look(const UIControlType* type) {
        std::multiset<std::string> seen;
        const auto window = OrvaneUIManager::FindUIControlByUIView(type);
        if (!window) return seen;
        for (SceneObject* each : window->Object().Tree(false)) {
            std::string line = Sight::PathOf(*each);
            if (const auto text = each->Get<CustomTextMesh>()) line += " " + text->ShownText();
            if (const auto sprite = each->Get<Kit2dSprite>()) line += " " + sprite->SpriteName();
            if (const auto button = each->Get<CommonButton>(); button && button->IsBlocked()) line += " (blocked)";
            seen.insert(line);
        }
        return seen;
    }
    void Open(const UIControlType* type) {
        for (int i = 0; i < 20 && OrvaneUIManager::Instance()->IsActiveUIItem(); i++) {
            OrvaneUIManager::Instance()->CloseAllUI();
            Wait(0.1);
        }
        OrvaneUIManager::OpenUIControl(type);
        Wait(1);
    }
    void Become(int16_t level, int gold, int diamonds) {
        OnServer([=](::User& user) {
            PlayedBy(user).level = static_cast<uint8_t>(level);
            PlayedBy(user).gold = gold;
        });
        if (Own().Level() != level) CharacterManager::Instance()->CharacterLevelUp(Own().CID, level, 0, 100);
        Own().SetGold(gold);
        AccountDataManager::Instance()->SetFreeDia(diamonds);
    }
    void GainOneMoreOfEachThing() {
        std::vector<Record> things;
        OnServer([&](::User& user) {
            std::set<int> kinds;
            for (const OwnedItem& item : PlayedBy(user).items) kinds.insert(item.id);
            for (const int kind : kinds)
                things.push_back(WireRecords::PackedItem(PlayedBy(user).Give(user.world, kind)));
        });
        for (const Record& thing : things) Own().CharItemInfo.GainItem(std::make_shared<UserItemData>(thing));
    }
};

TEST_F(OpenWindowsTest, ShowTheSameAsNewlyOpenedOnes) {
    using W = UIControlType;
    Hero hero = Veteran();
    hero.level = 12;
    Join(hero);
    for (const UIControlType* type :
         {W::WINDOW_ITEM, W::WINDOW_PET, W::WINDOW_STORAGE, W::WINDOW_BEAUTY_SHOP, W::WINDOW_INFINITE_TOWER,
          W::WINDOW_DAY_DUNGEON, W::WINDOW_EXP_DUNGEON, W::WINDOW_ELLY_DUNGEON, W::WINDOW_SKILLTREE,
          W::WINDOW_ATTACK_ENCHANT_TREE, W::WINDOW_CHARACTER_INFO, W::GAME_POPUP_TOWN_WARP, W::GAME_POPUP_MONSTER_BOOK,
          W::GAME_POPUP_DUNGEON_SELECT, W::GAME_POPUP_DUNGEON_TYPE_SELECT, W::GAME_POPUP_QUEST,
          W::GAME_POPUP_REST_REWARD, W::WINDOW_PACKAGESHOP, W::GAME_POPUP_GUIDE_ACHIEVE, W::BFMenuUI,
          W::WINDOW_RENEWAL_GACHA_SHOP, W::DIRECT_CRAFT_POPUP}) {
        Become(12, 0, 0);
        Open(type);
        ASSERT_FALSE(Look(type).empty()) << type->Value;
        GainOneMoreOfEachThing();
        Become(47, 10'000'000, 10'000);
        Wait(1);
        const auto open = Look(type);
        Open(type);
        EXPECT_EQ(open, Look(type)) << type->Value;
    }
}
