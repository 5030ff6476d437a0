/*
 * Fills the two help pages of the house: each public call hands a picture and its caption table to
 * Show, which places the texts when the picture's callback runs.
 */
#include "features/tutorial/HousingGuides.h"

#include "game/tutorial/GuideImagePanel.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"

#include <span>

namespace {

struct Caption {
    // The index goes to SetText as it stands and needn't match the row's place: the furniture
    // table goes from 0 straight to 2.
    int index, text;
    float x, y;
};
constexpr float CaptionSize = 0.08f;
constexpr Caption housing[] = {
    {0, 240147, -60.8f, 35.4f}, {1, 240148, -60.8f, 32.2f}, {2, 240149, -60.8f, 23.5f},  {3, 240150, -36.1f, 9.7f},
    {4, 240151, -35.7f, 0.6f},  {5, 240152, -35.8f, -7.8f}, {6, 240153, -36.3f, -16.7f}, {7, 240154, -36.3f, -25.6f},
};
constexpr Caption furniture[] = {
    {0, 240131, -60.5f, 39.2f}, {2, 240133, -60.8f, 25.4f}, {3, 240134, -60.8f, 11.6f},
    {4, 240135, -60.8f, -2.1f}, {5, 240136, 27.3f, 25.5f},
};

// The callback copies only the span, not the captions, so a table passed here must outlive the
// call, as the constexpr arrays above do.
void Show(const char* picture, std::span<const Caption> captions) {
    const auto panel = Overlay()->imagePanel;
    panel->ShowImage(picture, Bound(panel.Get(), [panel, captions] {
        for (const Caption& each : captions) panel->SetText(each.index, each.text, each.x, each.y, CaptionSize);
        panel->ActiveImageContainer(true, {});
    }));
}

} // namespace

void TutorialGuides::ShowHousingGuide_Housing() { Show("00_HouseMainTutoImg", housing); }
void TutorialGuides::ShowHousingGuide_Furniture() { Show("01_HouseMainTutoImg", furniture); }
