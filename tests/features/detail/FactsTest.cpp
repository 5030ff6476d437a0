#include "engine/Text.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/features/detail/DetailWorld.h"
#include "tests/user/PlayingCharacter.h"
#include "user/house/FurnitureInvenData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlotUIView.h"

namespace {

class DetailFactsTest : public DetailWorld<PlayingCharacter> {
protected:
    /// Returns the texts with single spaces.
    std::string Read(const Target& node) {
        std::string text;
        for (char16_t each : Text::Units(DetailWorld::Read(node)))
            if (each != u' ' && each != u'\u3000') text += Text::FromCode(each);
            else if (!text.ends_with(' ')) text += ' ';
        return text;
    }
    static std::shared_ptr<UserPetData> Pet(int id) {
        return std::make_shared<UserPetData>(1, *PetDataManager::Instance()->GetPetDataByID(id));
    }
    /// Returns the facts as they are shown, with "/" between lines: "Job Knight, Type Sword / Gender Anyone".
    std::string Facts() {
        std::string all;
        float line = 0;
        for (int i = 0; i < 8; i++) {
            const Ref fact = Panel().Object().Find("root/Panel/Facts/Fact" + std::to_string(i));
            if (!fact->ActiveSelf()) break;
            const float y = fact->LocalPosition().y;
            all += i == 0 ? "" : std::exchange(line, y) == y ? ", " : " / ";
            all += Read(fact->Find("keyTMesh")) + " " + Read(fact->Find("valueTMesh"));
        }
        return all;
    }
};

TEST_F(DetailFactsTest, EachKindOfItemShowsItsOwnFacts) {
    const struct {
        int id;
        const char *name, *facts;
    } cases[] = {
        {1002, "R Iron Sword", "Job Knight, Type One-handed sword / Gender Anyone, Grade 2, Durability 5/5 / "
                               "Grinding 0x, Trade No, Storage Yes"},
        {4001, "Slime Jelly", "Type Other, Level 1, Trade Yes / Storage Yes"},
        {3003, "Ruby Piece", "Type Socket piece, Level 1, Trade Yes / Storage Yes, Goes into Weapon / Up to level 2"},
        {2201, "N Straw Hat", "Costume Costume hat, Gender Anyone / Dye Yes, Trade No, Storage Yes / Costume book Yes"},
    };
    for (const auto& each : cases) {
        Panel().Show(Own(each.id), {}, {});
        EXPECT_EQ(Read("m_textName"), each.name);
        EXPECT_EQ(Facts(), each.facts);
        Picture("detail_" + std::to_string(each.id));
    }
}

TEST_F(DetailFactsTest, PetsAndFurnitureShowTheirFacts) {
    Panel().Show(Pet(9001), {}, {});
    EXPECT_EQ(Read("m_textPetInfoLine"), "Element Wind Race Beast");
    EXPECT_EQ(Read("m_textPetInfoLineWeapon"), "Weapon One-handed sword");
    EXPECT_EQ(Facts(), "");
    Picture("detail_pet");
    Panel().Show(Pet(9002), {}, {}); // this pet can use two types of weapons
    EXPECT_EQ(Read("m_textPetInfoLineWeapon"), "Weapon One-handed sword Mace");
    EXPECT_EQ(Read("m_textPetInfoAdditional"), "Grade 2 Trade No");
    Picture("detail_pet_2");
    const auto piece = std::make_shared<FurnitureInvenData>(GSObject());
    piece->furniData = HousingDataManager::Instance()->GetFurniDataByID(15001);
    Panel().Show(piece, {}, {});
    EXPECT_EQ(Read("m_textName"), piece->furniData->furni_name());
    EXPECT_EQ(Facts(), "Type Furniture / Place Floor / Upgrade 1, Trade No");
    Picture("detail_furniture");
}

} // namespace
