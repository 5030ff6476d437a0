#pragma once
#include "ground/core/Singleton.h"

class Camera;

/// Takes a picture of the game, without the plates over the heads, into the folder of pictures.
class ScreenShot : public SingletonGameObject<ScreenShot> {
public:
    Ref<Camera> cam;        // of its own object; without one the screen is taken as it is
    Ref<SceneObject> frame; // may lie around the picture meanwhile

    /// Writes NAME.png and, if asked, Thumbnails/NAME.jpg of a quarter of its size, at the end of this frame.
    void CreateScreenshot(const std::string& name, bool createThumbnail);
    static std::string Folder();

    void OnWake() override;

private:
    Routine CaptureScreen(Ref<Camera> camera, std::string name, bool createThumbnail);
    void BeginCaptureMode();
    void EndCaptureMode();
};
