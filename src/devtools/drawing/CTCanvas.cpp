/*
 * Keeps drawable items in layers and shows a timeline with them. TimeLineBench instantiates a line
 * and its marks, gives each frame its index and size through Init, and adds it to a canvas layer.
 * Drawing the canvas then lets each frame place itself, so Init has to come before Draw.
 */
#include "devtools/drawing/CTCanvas.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/ui/util/GameObjectUtils.h"

COMPONENT(TimeLineFrame);

void CTCanvas::Draw() {
    // Layers are drawn in the order of the list, and empty references are skipped.
    for (const CTLayer& layer : layerList)
        for (const Drawable& each : layer.drawableList)
            if (each) each->Draw();
}

void CTCanvas::Clear(LayerType layerType) {
    // MAX isn't a layer, and using it as an index could reach past the list.
    if (layerType == LayerType::MAX) return;
    // Takes the list out first, so that the layer is already empty while its items clear
    // themselves.
    for (const Drawable& each : std::exchange(layerList[static_cast<size_t>(layerType)].drawableList, {}))
        if (each) each->Clear();
}

void CTCanvas::Add(Drawable drawable, LayerType layerType) {
    if (layerType != LayerType::MAX) layerList[static_cast<size_t>(layerType)].drawableList.push_back(drawable);
}

void TimeLineFrame::Init(int newIndex, float newWidth, float newScale) {
    index = newIndex;
    width = newWidth;
    scale = newScale;
}

void TimeLineFrame::Draw() {
    Object().SetActive(true);
    // With a width of 32, the frame with index 3 sits at 96 / UIUnits.
    GameObjectUtils::SetLocalPositionX(this, width * static_cast<float>(index) / GameObjectUtils::UIUnits);
    GameObjectUtils::SetLocalPositionY(this, 0);
    GameObjectUtils::SetLocalPositionZ(this, -1);
    // Stretches the frame along x only; the distance between frames comes from width and stays the
    // same.
    Object().SetLocalScale({scale, 1, 1});
}

/// Fills a canvas with a timeline and its marks.
class TimeLineBench : public Component {
public:
    Ref<SceneObject> line, mark; // templates
    int frames = 12;
    float width = 32, scale = 1;

    // Adds to what the canvas already holds, so filling twice without clearing gives two lines and
    // two sets of marks.
    void Fill() {
        Add(line, 0, CTCanvas::LayerType::BackGround);
        // The indices start at 0, so the first mark has the same x as the line.
        for (int i = 0; i < frames; i++) Add(mark, i, CTCanvas::LayerType::Object);
        canvas.Draw();
    }
    void ClearMarks() { canvas.Clear(CTCanvas::LayerType::Object); }
    void ClearLine() { canvas.Clear(CTCanvas::LayerType::BackGround); }

    void NameFields(Fields& f) override {
        f("line", line);
        f("mark", mark);
        f("frames", frames);
        f("width", width);
        f("scale", scale);
        f.Action("Fill", &TimeLineBench::Fill);
        f.Action("ClearMarks", &TimeLineBench::ClearMarks);
        f.Action("ClearLine", &TimeLineBench::ClearLine);
    }

private:
    void Add(const Ref<SceneObject>& original, int index, CTCanvas::LayerType layer) {
        // Both templates need a TimeLineFrame on their top object.
        const auto frame = Instantiate(original, &Object())->Get<TimeLineFrame>();
        frame->Init(index, width, scale);
        canvas.Add(frame, layer);
    }
    CTCanvas canvas;
};
COMPONENT(TimeLineBench);
