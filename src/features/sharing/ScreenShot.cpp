#include "features/sharing/ScreenShot.h"

#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Jpeg.h"
#include "engine/draw/Screen.h"
#include "game/character/player/CharacterUI.h"
#include "ground/core/Debugs.h"

#include <filesystem>

void ScreenShot::OnWake() { cam = Object().Get<Camera>(); }

std::string ScreenShot::Folder() { return AppFolders::Persistent() + "/DCIM/OrvaneScreenShots/"; }

void ScreenShot::CreateScreenshot(const std::string& name, bool createThumbnail) {
    StartRoutine(CaptureScreen(cam, name, createThumbnail));
}

void ScreenShot::BeginCaptureMode() {
    if (frame) frame->SetActive(true);
    CharacterUI::PrepareScreenshot();
}
void ScreenShot::EndCaptureMode() {
    if (frame) frame->SetActive(false);
    CharacterUI::EndScreenshot();
}

static void Write(const std::string& path, const std::string& bytes) {
    std::error_code ignored; // if this fails, WriteFile fails too and is logged
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    if (!WriteFile(path, bytes)) Debugs::LogError("Can't write the picture " + path);
}

Routine ScreenShot::CaptureScreen(Ref<Camera> camera, std::string name, bool createThumbnail) {
    BeginCaptureMode();
    const auto target = camera ? std::exchange(camera->target, nullptr) : nullptr;
    if (camera) camera->order = 10; // drawn in front of all other cameras
    co_yield Yield{Yield::Until::EndOfFrame};
    const Picture picture = Screen::Shot();
    EndCaptureMode();
    if (camera) {
        camera->order = -2;
        camera->target = target;
    }
    Write(Folder() + name + ".png", picture.ToPng());
    if (createThumbnail) Write(Folder() + "Thumbnails/" + name + ".jpg", Jpeg::Encode(Jpeg::Shrink(picture, 4)));
}
