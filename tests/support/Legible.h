#pragma once
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Scene.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/ground/Sight.h"
#include "user/slots/CommonSlot.h"

#include <ostream>

/// Whether a window can be read and tapped on a phone of 720 x 1280 that is held upright: ten pixels are a millimetre.
struct Legible {
    // In pixels: the middle one of the lines and of the buttons, and the smallest line.
    float text = 0, button = 0, smallest = 0;
    std::string smallestLine;

    explicit Legible(const SceneObject& window) {
        std::vector<float> lines, buttons;
        for (const Sight::Text& each : Sight::SeenTexts()) {
            if (!each.mesh->Object().IsBelow(window) || !IsLine(each)) continue;
            lines.push_back(RectOf(each.mesh->DrawnBounds()).height * PixelsPerUnit * Sight::LayoutPixel());
            if (smallestLine.empty() || lines.back() < smallest) smallest = lines.back(), smallestLine = each.shown;
        }
        for (const auto& item : Scene::FindAll<Kit2dUIItem>())
            if (item->Object().IsBelow(window) && item->Object().Get<CommonButton>() &&
                Sight::ReachOf(*item).whyNot.empty())
                buttons.push_back(Sight::TouchArea(*item).height);
        text = MiddleOf(lines), button = MiddleOf(buttons);
    }
    /// A window without lines or buttons has none that is too small.
    bool Suffices() const { return IsNoneOr(text, 15) && IsNoneOr(button, 44) && IsNoneOr(smallest, 9); }

    friend void PrintTo(const Legible& l, std::ostream* out) {
        *out << "text " << l.text << ", buttons " << l.button << ", smallest text " << l.smallest << " ("
             << l.smallestLine << ")";
    }

private:
    static bool IsNoneOr(float size, float least) { return size == 0 || size >= least; }
    static float MiddleOf(std::vector<float>& sizes) {
        std::ranges::sort(sizes);
        return sizes.empty() ? 0 : sizes[sizes.size() / 2];
    }
    /// No "-" on a button, and no count on an item's picture.
    static bool IsLine(const Sight::Text& text) {
        return text.mesh->GetLineCount() == 1 && !text.mesh->Object().GetInParents<CommonSlot>() &&
               std::ranges::any_of(text.shown, [](unsigned char c) { return std::isalnum(c) || c > 127; });
    }
};
