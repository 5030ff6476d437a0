#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/Fields.h"
#include "engine/Scene.h"
#include "engine/Template.h"

#include <benchmark/benchmark.h>

// Compares copying a window's objects with creating the same objects and components in code.

namespace {

struct Part : Component {
    std::string text = "a label", font = "Default";
    Vector2 size{10, 20};
    Color color;
    int id = 1, kind = 2;
    bool shown = true;
    float width = 3;
    Ref<Part> next;
    Ref<SceneObject> icon;
    void NameFields(Fields& f) override {
        f("text", text);
        f("font", font);
        f("size", size);
        f("color", color);
        f("id", id);
        f("kind", kind);
        f("shown", shown);
        f("width", width);
        f("next", next);
        f("icon", icon);
    }
};

Ref<SceneObject> ByHand() {
    const auto top = SceneObject::Create("window");
    top->SetActive(false);
    Ref<Part> last = top->Add<Part>();
    for (int i = 0; i < 20; i++) {
        const auto row = SceneObject::Create("row", top);
        for (int j = 0; j < 9; j++) {
            const auto part = SceneObject::Create("part", row)->Add<Part>();
            part->next = last;
            part->icon = row;
            last = part;
        }
    }
    return top;
}

void WindowByHand(benchmark::State& state) {
    Engine engine;
    for (auto _ : state) {
        DestroyNow(ByHand());
        Scene::EndFrame();
    }
}
BENCHMARK(WindowByHand)->Unit(benchmark::kMicrosecond);

void WindowFromTemplate(benchmark::State& state) {
    Engine engine;
    const auto original = ByHand();
    for (auto _ : state) {
        DestroyNow(Instantiate(original));
        Scene::EndFrame();
    }
}
BENCHMARK(WindowFromTemplate)->Unit(benchmark::kMicrosecond);
const Limit copy{"WindowFromTemplate", 3, "WindowByHand"};

} // namespace
