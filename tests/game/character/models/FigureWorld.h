/*
 * Gives character tests a scene that can be filled, viewed and stepped forward. User data from
 * Person goes through Make to become a character, while other models come straight from asset
 * bundles by group and name. A test that looks at pixels opens its screen through Show before it
 * runs frames and takes a shot; one that checks components or clips can do without a screen.
 */
#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/models/Animation.h"
#include "game/character/model/CharacterGenerator.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "tests/support/ground/SampleWorld.h"
#include "user/character/UserCharacterData.h"

/// The sample world with helpers for tests of character models.
class FigureWorld : public SampleWorld {
protected:
    using Build = CharacterGenerator::Build;

    static std::shared_ptr<UserCharacterData> Person(GenderType gender = GenderType::MALE, int weapon = 1002) {
        const auto person = std::make_shared<UserCharacterData>(JobBaseType::KNIGHT, gender);
        person->CID = 7;
        person->SetFace(gender == GenderType::MALE ? 1 : 2);
        person->SetHair(gender == GenderType::MALE ? 1 : 2);
        person->SetHair_color(0);
        person->SetPrimaryWeapon(weapon);
        person->SetSecondaryWeapon(0);
        return person;
    }
    static Build Make(const UserCharacterData& person, Vector3 position = {}) {
        return CharacterGenerator::CreateCharacterAndBuildData(person, nullptr, position);
    }
    static Ref<SceneObject> Spawn(const AssetBundleGroupName* group, std::string_view name) {
        return BundlePatchManager::Instance()->ResourcesLoadAndInstantiate<SceneObject>(group, name);
    }
    static std::shared_ptr<AnimationClip> Clip(const std::string& name) {
        return CharacterGenerator::Instance()->GetAnimationClip(name);
    }
    void Run(double seconds) {
        // Rounding keeps a quotient just below a whole number from losing a frame. Run(0.46) takes
        // 23 frames.
        for (long i = std::lround(seconds / 0.02); i > 0; i--) Frame(0.02);
    }

    /// Opens a screen with the origin in the lower left corner.
    static Ref<Camera> Show(int width, int height, float pixelsPerUnit) {
        Screen::Open({.width = width, .height = height, .visible = false});
        const auto camera = SceneObject::Create("camera")->Add<Camera>();
        // Half of the visible size in world units. 200 x 100 pixels at 100 per unit give {1, 0.5},
        // so the camera in the centre sees x from 0 to 2 and y from 0 to 1.
        const Vector2 half = Vector2{static_cast<float>(width), static_cast<float>(height)} / pixelsPerUnit / 2;
        camera->Object().SetLocalPosition({half.x, half.y, -10});
        camera->orthographicSize = half.y;
        camera->background = {0.66f, 0.86f, 0.98f, 1};
        return camera;
    }
};
