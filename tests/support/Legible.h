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

/// Whether a window can be read and tapped on a phone of 720 x 1280 in portrait mode, where ten pixels are a
/// millimetre.
struct Legible {
    // In pixels: the median heights of texts and buttons, and the height of the smallest text.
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
    /// A height is 0 if the window has no texts or buttons; that is fine, too.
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
    /// Skips texts of several lines or without letters and digits, such as a "-" button, and the counts on item icons.
    static bool IsLine(const Sight::Text& text) {
        return text.mesh->GetLineCount() == 1 && !text.mesh->Object().GetInParents<CommonSlot>() &&
               std::ranges::any_of(text.shown, [](unsigned char c) { return std::isalnum(c) || c > 127; });
    }
};
