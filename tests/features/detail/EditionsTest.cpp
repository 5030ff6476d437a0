#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "tests/features/detail/DetailWorld.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlotUIView.h"

namespace {

/// The item names as the details show them, with a star if the slot has a grade mark.
struct Looks {
    ProjectType edition;
    const char *costume, *equipment, *petEquipment, *other;
};

class DetailEditionsTest : public DetailWorld<SampleWorld>, public testing::WithParamInterface<Looks> {
protected:
    DetailEditionsTest() : DetailWorld(Start{GetParam().edition}) {
        CharacterManager::Instance()->SetCurrentUserCharacterData(me);
    }
    std::string Look(int id, bool asPetEquipment = false) {
        ItemGameData kind = *ItemDataManager::Instance()->GetItemData(id);
        if (asPetEquipment) kind.m_eItemBaseType = ItemBaseType::PET_EQUIP_ITEM;
        Panel().Show(std::make_shared<UserItemData>(&kind), {}, {});
        const bool hasMark = Panel().m_CommonSlot()->m_UIView->m_spriteIcon_Grade->Object().ActiveSelf();
        const std::string look = Read("m_textName") + (hasMark ? " *" : "");
        Panel().Hide();
        return look;
    }
    const std::shared_ptr<UserCharacterData> me = std::make_shared<UserCharacterData>();
};

TEST_P(DetailEditionsTest, EditionDecidesWhichGradesAreShown) {
    const Looks& expected = GetParam();
    EXPECT_EQ(Look(2201), expected.costume);
    EXPECT_EQ(Look(1002), expected.equipment);
    EXPECT_EQ(Look(1002, true), expected.petEquipment);
    EXPECT_EQ(Look(4001), expected.other);
}

INSTANTIATE_TEST_SUITE_P(
    , DetailEditionsTest,
    testing::Values(Looks{ProjectType::Halden_Japan, "Straw Hat", "R  Iron Sword *", "R  Iron Sword", "Slime Jelly"},
                    Looks{ProjectType::Castor_Global, "N  Straw Hat *", "R  Iron Sword *", "R  Iron Sword",
                          "Slime Jelly"},
                    Looks{ProjectType{7}, "N  Straw Hat *", "R  Iron Sword *", "R  Iron Sword *", "Slime Jelly"}));

} // namespace
