#pragma once
#include "engine/SceneObject.h"

#include <functional>
#include <optional>

class Camera;

/// Shows the hero in the live field, zoomed in, inside a window. When it opens, the window calls Init, and then
/// StartCameraDramatic or ForceCamera.
class GameWorldCamInUI : public Component {
public:
    Ref<Camera> worldCamera;
    float targetZoomFactor = 2;
    float animationTime = 1; // maximum length of the close-up
    Vector3 targetPos;       // where to show the hero, in UI units from the middle of the main UI area
    /// For windows that grow in portrait: where to show the hero, and the lower and upper edge of the area for the
    /// field. Relative to the window's centre.
    Vector2 uprightPos, uprightEdges;
    Ref<SceneObject> followCharacter;

    void Init();
    /// Starts the close-up, if the object is active, and calls `afterProcess` at its end. Pauses while deactivated.
    void StartCameraDramatic(std::function<void()> afterProcess);
    /// Skips to the end of the close-up, without calling `afterProcess`.
    void ForceCamera();

    void SetZoomFactor(float value);
    void SetCameraPosition();
    void SetBatcher(); // call when the current map's size has changed
    void UpdateRect();
    void UpdateAvailablePos();
    Matrix4 GetProjection(); // for portrait

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFixedStep() override;

private:
    Routine CloseUp(std::function<void()> afterProcess);
    void Settle();
    // the visible area in portrait, in screen coordinates; empty if the window doesn't grow
    std::optional<Rect> UprightView() const;
    void MoveInsideMap(Vector3 wanted);

    bool isCompleteCoroutine = false;
    float mapWidth = 0, mapHeight = 0; // world units
    Rect screenExt, availablePosRect;  // the visible area around the centre, and the possible positions of the centre
    Matrix4 projectionMatrix;
    float originM00 = 1, originM11 = 1, cameraZ = 0;
    Vector3 offset; // from the hero to the centre of the view
};
