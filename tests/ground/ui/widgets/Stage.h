#pragma once
#include "engine/Json.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/draw/Camera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/ground/Player.h"

/// Widgets on their own, in front of a UI camera.
class Stage : public Playing<SampleWorld> {
protected:
    Stage() {
        Make(R"({"position": [0, 0, -100], "Camera": {"background": "#3a3026", "order": 1000, "layerMask": 1},
                 "Kit2dCamera": {"isGameCamera": false}})");
    }
    Ref<SceneObject> Make(const std::string& json) {
        return top = Instantiate(BuildTemplate(Json::Parse(json), "Top"));
    }
    Ref<SceneObject> Node(std::string_view name) {
        for (SceneObject* each : top->Tree(true))
            if (each->name == name) return each;
        return nullptr;
    }
    template <class T>
    Ref<T> The(std::string_view name) { return Node(name)->Get<T>(); }
    /// Converts to layout pixels, rounded to a tenth.
    static Vector2 Pixels(Vector2 units) {
        return {std::round(units.x * PixelsPerUnit * 10) / 10, std::round(units.y * PixelsPerUnit * 10) / 10};
    }
    Vector2 At(std::string_view name) { return Pixels(Node(name)->Position().XY()); }

    /// Records every event of a node's touch item.
    void Listen(const std::string& name) {
        Kit2dUIItem& item = *The<Kit2dUIItem>(name);
        for (auto [signal, what] : {std::pair{&item.OnDown, "down"}, {&item.OnUp, "up"}, {&item.OnClick, "click"},
                                    {&item.OnRelease, "release"}})
            signal->Add(nullptr, [=, this, what = what] { Note(name + " " + what); });
    }
    void Note(const std::string& what) { notes += (notes.empty() ? "" : ", ") + what; }
    std::string Notes() { return std::exchange(notes, {}); }

    Ref<SceneObject> top;

private:
    std::string notes;
};

/// The components of a touchable node, for a template.
inline std::string Touchable(int width, int height) {
    return R"("Kit2dUIItem": {}, "BoxCollider": {"size": [)" + std::to_string(width) + ", " + std::to_string(height) +
           ", 0]}";
}
/// The components of a touchable node with a sprite and a caption, for a template.
inline std::string Button(const std::string& caption, const std::string& more = "") {
    return "{" + more + (more.empty() ? "" : ", ") + Touchable(120, 40) +
           R"(, "Kit2dSlicedSprite": {"sprite": "button_gold", "size": [120, 40]},
           "children": {"Caption": {"at": [0, 0, -0.5], "Label": {"text": ")" + caption + R"("}}}})";
}

inline void PrintTo(const Vector2& v, std::ostream* out) { *out << "(" << v.x << ", " << v.y << ")"; }
