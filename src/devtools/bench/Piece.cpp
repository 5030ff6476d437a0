/*
 * Instantiates templates described by a map of values, and makes a node below the UI camera that
 * can serve as their parent.
 */
#include "devtools/bench/Piece.h"

#include "engine/Rects.h"
#include "engine/Template.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

static constexpr float depth = -600;

Ref<SceneObject> MakePiece(const char* like, Json::Map values, Ref<SceneObject> parent) {
    // Changes only this function's own copy of the map.
    values.insert(values.begin(), {"like", like});
    return Instantiate(Ref(BuildTemplate(values, like)), parent);
}

Ref<SceneObject> MakeScreenNode(const std::string& name) {
    const Ref<Kit2dCamera> camera = OrvaneUIManager::Instance()->uiCamera;
    // The extents are read after this update, so that the centre fits the current camera.
    camera->UpdateCameraMatrix();
    const Vector2 middle = CenterOf(camera->ScreenExtents());
    const auto node = SceneObject::Create(name, &camera->Object());
    node->layer = OrvaneUIManager::Instance()->uiRoot->layer;
    node->SetLocalPosition({middle.x, middle.y, depth});
    return node;
}
