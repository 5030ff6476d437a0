/*
 * Checks three parts of a character's look by running frames or building previews under a shared
 * holder object. The holder's place, scale and active state are the input, and the position of the
 * cape or the values in the materials are the result. The tests have no screen, so nothing is
 * judged by pixels.
 */
#include "game/character/model/components/CapeBillboard.h"
#include "game/character/model/components/ChangeColor.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "tests/game/character/models/FigureWorld.h"

class ModelComponentsTest : public FigureWorld {
protected:
    Ref<SceneObject> holder = SceneObject::Create("holder");
};

TEST_F(ModelComponentsTest, CapeStaysBehindTheTurnedCharacter) {
    holder->SetLocalPosition({1, 2, 3});
    holder->SetLocalScale({2, 2, 2});
    holder->SetLocalRotation(Quaternion::Euler(0, 90, 0));
    const auto cape = SceneObject::Create("cape", holder)->Add<CapeBillboard>();
    const auto expectAt = [&](Vector3 place) {
        const Vector3 off = cape->Object().Position() - place;
        EXPECT_NEAR(std::hypot(off.x, off.y, off.z), 0, 0.01);
    };
    Run(0.02);
    // One unit behind the holder becomes two by its scale, and the turn by 90 degrees points that
    // way along negative x: 1 - 2 = -1.
    expectAt({-1, 2, 3});
    cape->projectToBackPlane = true;
    Run(0.02);
    expectAt({-1, 2, 5});
    cape->yPos = {.useDirection = true, .curve = AnimationCurve::Linear(), .duration = 2, .offset = 0.5f};
    // Together with the two single frames this makes 0.5 seconds, a quarter of the duration.
    Run(0.46);
    expectAt({-1, 3, 5});
}

TEST_F(ModelComponentsTest, TintCyclesWhileEnabled) {
    const auto tint = holder->Add<ChangeColor>();
    Run(0.1); // there is nothing to tint yet
    const auto renderer = SceneObject::Create("orb", holder)->Add<ModelRenderer>();
    renderer->SetSharedMaterials({std::make_shared<Material>("Orvane/BasicOutline")});
    // The renderer was added after the tint had started, so the tint is switched off and on to
    // begin anew with something to color.
    tint->SetEnabled(false);
    tint->SetEnabled(true);
    const auto after = [&](int steps) {
        while (steps-- > 0) Frame(0.06);
        return renderer->OwnMaterial()->GetColor("_Color");
    };
    // A frame of 0.06 is one step. Red starts at 64 of 255 and reaches 64 + 127 = 191; step 128
    // puts it back and starts green. After 1536 steps, twelve times 128, red is at its start
    // again.
    EXPECT_EQ(after(127), (Color{191 / 255.f, 0.25f, 0.25f}));
    EXPECT_EQ(after(1), (Color{0.25f, 64 / 255.f, 0.25f}));
    EXPECT_EQ(after(1536 - 128), (Color{64 / 255.f, 0.25f, 0.25f}));
    tint->SetEnabled(false);
    EXPECT_EQ(after(5).r, 64 / 255.f);
}

TEST_F(ModelComponentsTest, HiddenPreviewIsBuiltWithOutlineDyesAndFace) {
    const auto looks = [&](bool shown) {
        holder->SetActive(shown);
        const auto model = CharacterGenerator::CreateUICharacter(Person(), holder, {}, 30, 0.4f);
        std::vector<std::tuple<float, Color, std::shared_ptr<Texture>>> all;
        // The argument includes inactive renderers, without which the hidden preview would give an
        // empty list. Textures are compared by pointer, so both previews must share them.
        for (const auto& renderer : model->characterModel->GetAllInChildren<ModelRenderer>(true))
            for (const auto& each : renderer->SharedMaterials())
                all.emplace_back(each->GetFloat("_Outline"), each->GetColor("_Color"), each->MainTexture());
        EXPECT_FALSE(model->hairPart->dyeableMaterialList.empty());
        return all;
    };
    const auto hidden = looks(false);
    EXPECT_EQ(hidden, looks(true));
}
