#pragma once
#include "ground/core/Singleton.h"

class Camera;

/// Saves a screenshot without name plates in the screenshot folder.
class ScreenShot : public SingletonGameObject<ScreenShot> {
public:
    Ref<Camera> cam;        // the camera on the same object; if null, the screen is captured as it is
    Ref<SceneObject> frame; // optional frame, shown only in the screenshot

    /// At the end of this frame, writes NAME.png and, if wanted, Thumbnails/NAME.jpg at a quarter of its size.
    void CreateScreenshot(const std::string& name, bool createThumbnail);
    static std::string Folder();

    void OnWake() override;

private:
    Routine CaptureScreen(Ref<Camera> camera, std::string name, bool createThumbnail);
    void BeginCaptureMode();
    void EndCaptureMode();
};
