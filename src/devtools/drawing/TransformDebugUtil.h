#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

class Kit2dCamera;

/// Draws things over the scene that aren't visible otherwise, such as the area that its camera sees.
class TransformDebugUtil : public Component {
public:
    struct DebugBase : Mortal {
        std::string name;
        bool debug = false; // whether it is drawn
        bool checkChildren = false;
        Color debugColor{0, 0, 0, 0};
        Ref<SceneObject> debugTarget;
        Signal<> process;

        DebugBase(std::string name, Ref<SceneObject> debugTarget) : name(std::move(name)), debugTarget(debugTarget) {}
        virtual ~DebugBase() = default;
        void DebugProcess() { process(); }
        virtual void NameFields(Fields& f);
    };
    struct CameraDebug : DebugBase {
        Ref<Kit2dCamera> cam;
        // Our cameras are always orthographic, so these have no effect.
        bool perspective = false;
        float fieldOfView = 60;

        CameraDebug(std::string name, Ref<SceneObject> debugTarget);
        void Debug();
        void NameFields(Fields& f) override;
    };
    struct BoundsDebug : DebugBase {
        ::Bounds bounds;
        using DebugBase::DebugBase;
        void Debug() {}
        ::Bounds CalculateBounds() const { return {}; }
    };
    std::vector<std::unique_ptr<DebugBase>> debugList;

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void Draw();
};

// These aren't used yet.

class ForColorShow : public Component {
public:
    float xInterval = 0, yInterval = 0;
    int xLimit = 0;
    std::string colorName = "_Color"; // a colour property of a material
    Color colorChange;
    void NameFields(Fields& f) override;
};
class ColorTest : public Component {};
class NewColorMaker : public Component {};
class CostumePrefabMaker : public Component {};
