#pragma once
#include "engine/Template.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "tests/support/ground/SampleWorld.h"

#include <fstream>

/// Texts from small templates, in the sample world.
class TextTest : public SampleWorld {
protected:
    using SampleWorld::SampleWorld;

    static Ref<SceneObject> Make(const std::string& json) {
        return Instantiate(Ref<SceneObject>(BuildTemplate(Json::Parse(json), "Sample")));
    }
    /// Creates a text with the component's defaults, except for `fields`.
    static Ref<CustomTextMesh> MakeText(std::string_view text, const std::string& fields = "") {
        const auto mesh = Make(R"({"CustomTextMesh": {)" + fields + "}}")->Get<CustomTextMesh>();
        mesh->SetText(text);
        mesh->ForceRebuild();
        return mesh;
    }
    static Ref<CustomTextMesh> MakeLabel(std::string_view text, const std::string& fields = "") {
        const auto mesh = Make(R"({"Label": {)" + fields + "}}")->Get<CustomTextMesh>();
        mesh->SetText(text);
        return mesh;
    }
    /// In font units.
    static float WidthOf(std::string_view text) {
        const auto mesh = MakeText(text);
        mesh->Object().SetActive(false);
        return mesh->WarppedText().maxLineLength;
    }

    /// Opens a screen whose shorter side is 480 layout pixels long.
    void OpenScreen(int width, int height) {
        Screen::Open({.width = width, .height = height, .visible = false});
        if (!camera) camera = SceneObject::Create("Camera")->Add<Camera>();
        camera->Object().SetLocalPosition({0, 0, -100});
        camera->background = Color32{246, 237, 216};
        camera->orthographicSize = 32.f * height / std::min(width, height);
    }
    Picture Save(const std::string& name) {
        Frame();
        const Picture shot = Screen::Shot();
        std::filesystem::create_directories("build/pictures");
        std::ofstream("build/pictures/" + name + ".png", std::ios::binary) << shot.ToPng();
        return shot;
    }

    Ref<Camera> camera;
};
