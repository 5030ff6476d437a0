#include "ground/data/tables/constants/Gifts.h"

#include "ground/core/edition/ProjectType.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/sets/GiftType.h"
#include "tests/support/ground/SampleWorld.h"
#include "user/slots/CommonUtilRewards.h"

namespace {

using namespace Constants;

using GiftsTest = SampleWorld;

TEST_F(GiftsTest, EachKindHasItsNameContentsAndIcon) {
    using enum E_GIFT_TYPE;
    ExpectError("ItemData를 찾을 수 없습니다");
    ExpectError("static field: GiftType");
    struct Case {
        E_GIFT_TYPE kind;
        int id;
        std::string name, contents, icon;
        std::string ofRecord = contents;
    };
    const Case cases[] = {
        {ITEM, 1001, "Oak Sword", "Oak Sword x1200"},
        {ITEM, 77, "", "Unknown item"},
        {PET, 9001, "Pip", "Pip", "", "Pip x1200"},
        {PET, 77, "", "", "", " x1200"},
        {FURNI_ITEM, 15001, "Oak Chair"},
        {FURNI_ITEM, 77},
        {DIA, 0, "Diamonds", "1200 diamonds", "c_icon_42"},
        {REAL_CASH, 0, "Diamonds", "1200 diamonds", "c_icon_42"},
        {BLUE_DIA, 0, "Blue diamonds", "1200 blue diamonds", "c_icon_109"},
        {GOLD, 0, "Gold", "1200 gold", "c_icon_43"},
        {BUDDY_POINT, 0, "Friend points", "Friend points x1200", "c_icon_44"},
        {MILEAGE, 0, "Mileage", "1200 mileage", "c_Icon_41"},
        {EXP, 0, "Experience", "1200 experience", "Icon_25_0_Exp"},
        {HP_POTION, 0, "HP Potion", "HP Potion x1200", "Icon_29_6_NPC"},
        {PET_TICKET, 0, "Pet draw", "Pet ticket x1200", "Icon_55_0_Ticket_Pet", "Pet draw x1200"},
        {ITEM_TICKET, 0, "Item draw", "Item ticket x1200", "Icon_53_0_Ticket_Item", "Item draw x1200"},
        {SKILL_ENCHANTPOINT, 0, "Skill enchant points", "Skill enchant points x1200", "c_icon_105"},
        {MORPH_SEED, 0, "Morph seeds"},
        {COSTUME, 2201},
        {E_GIFT_TYPE{50}, 1001}, // there is no kind with this number
    };
    for (const Case& each : cases) {
        const GiftData gift(each.kind, each.id, 1200);
        const GiftType* type = GiftType::GetGiftType(gift.gift_type);
        SCOPED_TRACE(gift.ToString());
        EXPECT_EQ(GetGiftName(gift), each.name);
        EXPECT_EQ(GetGiftContents(type, 1200, each.id), each.contents);
        EXPECT_EQ(GetGiftContents(gift), each.ofRecord);
        EXPECT_EQ(GetGiftIconString(type), each.icon);
    }
}

TEST(DiamondIconsTest, DependOnCollectionAndEdition) {
    using namespace CommonUtil;
    EXPECT_EQ(GetDiaSpriteName(IconCollectionType::Package, ProjectType::Tessary_JPN), "tab_1");
    EXPECT_EQ(GetBlueDiaSpriteName(IconCollectionType::Package, ProjectType::Tessary_JPN), "");
    EXPECT_EQ(GetBlueDiaSpriteName(IconCollectionType::Package, ProjectType::Halden_Japan), "jpn_Lcoin");
    EXPECT_THROW(GetDiaSpriteName(IconCollectionType::None, ProjectType::Halden_Japan), ArgumentError);
}

} // namespace
