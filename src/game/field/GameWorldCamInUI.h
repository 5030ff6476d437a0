#pragma once
#include "engine/SceneObject.h"

#include <functional>
#include <optional>

class Camera;

/// Shows the own character in the living field, zoomed in, inside a window. The window calls Init when it opens, then
/// StartCameraDramatic or ForceCamera.
class GameWorldCamInUI : public Component {
public:
    Ref<Camera> worldCamera;
    float targetZoomFactor = 2;
    float animationTime = 1; // of the close-up, at most
    Vector3 targetPos;       // where the character is to appear, in UI units from the middle of the main UI area
    /// Where the character appears in a window that grows upright, and the lower and the upper edge of what it leaves to
    /// the field, from the window's middle.
    Vector2 uprightPos, uprightEdges;
    Ref<SceneObject> followCharacter;

    void Init();
    /// The close-up. Once its object is inactive nothing more happens, and `afterProcess` is never called.
    void StartCameraDramatic(std::function<void()> afterProcess);
    /// Skips to the end of the close-up, without its `afterProcess`.
    void ForceCamera();

    void SetZoomFactor(float value);
    void SetCameraPosition();
    void SetBatcher(); // takes the size of the current map
    void UpdateRect();
    void UpdateAvailablePos();
    Matrix4 GetProjection(); // for an upright screen

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFixedStep() override;

private:
    Routine CloseUp(std::function<void()> afterProcess);
    void Settle();
    std::optional<Rect> UprightView() const; // on the screen; absent if the window doesn't grow
    void MoveInsideMap(Vector3 wanted);

    bool isCompleteCoroutine = false;
    float mapWidth = 0, mapHeight = 0; // world units
    Rect screenExt, availablePosRect;  // what it sees about its centre, and where that centre may be
    Matrix4 projectionMatrix;
    float originM00 = 1, originM11 = 1, cameraZ = 0;
    Vector3 offset; // from the character to the centre
};
