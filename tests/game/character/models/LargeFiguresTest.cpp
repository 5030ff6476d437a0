// Pictures of models as large as in windows, to be looked at: build/pictures/large_*.png.
#include "engine/draw/Texture.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "tests/game/character/models/FigureWorld.h"

#include <fstream>

namespace {

using enum GenderType;

// Uses the same grid as the small gallery, but with user interface characters in tall cells. Save
// checks nothing here; the pictures are for the eye.
class LargeFiguresTest : public FigureWorld {
protected:
    using Dat = std::shared_ptr<UserCharacterData>;
    static constexpr int columns = 8, width = 400, height = 690;
    // One unit of a model covers 50 * 11.25 = 562.5 pixels.
    static constexpr float scale = 50, pixelsPerUnit = 11.25f; // as in the lobby, at 1280 x 720
    int count = 0, rows = 0;

    void Open(int rowCount) {
        rows = rowCount;
        const auto camera = Show(columns * width, rows * height, pixelsPerUnit);
        // The models are 50 times as deep as well: a part half a unit in front of the body comes
        // 25 units nearer. At its usual distance of 10 the camera would be inside them.
        camera->Object().SetLocalPosition(camera->Object().LocalPosition() - Vector3{0, 0, 100});
    }
    std::shared_ptr<UICharacterBuildData> Stand(const Dat& person, float facing = 180) {
        const int row = rows - 1 - count / columns, column = count++ % columns;
        // The feet are computed in pixels, 60 above the lower edge of the cell, and converted to
        // units in the call below. With 2 rows, count 9 gives {600, 60} pixels, or about {53.3,
        // 5.3} units.
        const Vector3 feet{(static_cast<float>(column) + 0.5f) * width, static_cast<float>(row) * height + 60};
        const auto model = CharacterGenerator::CreateUICharacter(person, nullptr, feet / pixelsPerUnit, scale);
        model->characterModel->SetLocalRotation(Quaternion::Euler(0, facing, 0));
        return model;
    }
    void Save(const std::string& name) {
        Frame();
        Frame(); // the rotation depends on the pose of the previous frame
        std::filesystem::create_directories("build/pictures");
        std::ofstream("build/pictures/large_" + name + ".png") << Screen::Shot().ToPng();
    }
};

TEST_F(LargeFiguresTest, NewHeroes) {
    Open(2);
    constexpr int weapons[] = {1006, 1001, 1003, 1004};
    for (int i = 0; i < 16; i++) {
        // Dividing by 2 gives each job a man and a woman side by side, and the remainder starts
        // the jobs again in the second row.
        const auto hero = std::make_shared<UserCharacterData>(JobBaseType(i / 2 % 4 + 1), i % 2 ? FEMALE : MALE);
        hero->SetPrimaryWeapon(weapons[i / 2 % 4]);
        Stand(hero, i < 8 ? 180 : i % 2 ? 90 : 215);
    }
    Save("heroes");
}

TEST_F(LargeFiguresTest, HairAndFaces) {
    Open(3);
    for (int i = 0; i < 24; i++) {
        const auto person = Person(i % 2 ? FEMALE : MALE, 0);
        // A column keeps its hair, face and gender in the three rows; the angle changes with each
        // row and the color after the first.
        person->SetHair(static_cast<uint8_t>(i % 8 + 1));
        person->SetFace(static_cast<uint8_t>(i % 8 + 1));
        person->SetHair_color(static_cast<uint8_t>(i < 8 ? 0 : i % 8 + 1));
        Stand(person, i < 8 ? 180 : i < 16 ? 140 : 300);
    }
    Save("hair");
}

TEST_F(LargeFiguresTest, Costumes) {
    Open(3);
    constexpr int16_t outfits[][4] = {
        // hat, top, trousers, cloak
        {28, 29, 0, 0},      {1, 30, 31, 32},     {71, 72, 73, 0},     {74, 75, 76, 0},     {77, 78, 79, 80},
        {84, 39, 0, 0},      {83, 0, 0, 85},      {0, 0, 0, 34},       {401, 402, 403, 0},  {404, 405, 406, 0},
        {407, 408, 409, 82}, {410, 411, 412, 0},  {413, 414, 415, 0},  {416, 417, 418, 0},  {71, 78, 76, 34},
        {77, 29, 31, 85},
    };
    for (int i = 0; i < 24; i++) {
        const auto& [hat, top, trousers, cloak] = outfits[i % 16];
        // Figures 11 to 15 are female without exception, while the others alternate, starting with
        // a man. Figures 16 to 23 repeat the first eight outfits from another side.
        const auto person = Person((i % 16 > 10 ? i < 16 || i % 2 : i % 2) ? FEMALE : MALE, 0);
        person->SetHair(static_cast<uint8_t>(i % 8 + 1));
        person->SetCostume_Helmet(hat);
        person->SetCostume_Upper_Armor(top);
        person->SetCostume_Lower_Armor(trousers);
        person->SetCostume_Cape(cloak);
        Stand(person, i < 16 ? 180 : 40);
    }
    Save("costumes");
}

TEST_F(LargeFiguresTest, HeadHasTheSameOutlineAndALargeFace) {
    // The grid isn't opened, so the row is -1. That doesn't matter, as the test reads materials
    // and draws nothing.
    const auto model = Stand(Person());
    const Material &head = *model->headPart->materialList.at(0), &hair = *model->hairPart->materialList.at(0);
    EXPECT_EQ(head.GetFloat("_Outline"), hair.GetFloat("_Outline"));
    EXPECT_EQ(head.MainTexture()->name, "Face_Plain_M_Large");
    // The large face must really have more pixels, not just another name.
    EXPECT_GT(head.MainTexture()->Width(), 2 * model->faces[0]->Width());
}

} // namespace
