/*
 * Places buttons by fractions of the screen and builds a column with one selected button from
 * them. ScreenChoice::Show adds the buttons, whose presses go through Pick to Mark and then to the
 * caller's function. The shared node is made by the first Add and lasts until Clear.
 */
#include "devtools/bench/ScreenButtons.h"

#include "devtools/bench/Piece.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

Ref<CommonButton> ScreenButtons::Add(Rect part, const std::string& caption, std::function<void()> onPress) {
    if (!node) node = MakeScreenNode("ScreenButtons");
    const Rect screen = OrvaneUIManager::Instance()->uiCamera->ScreenExtents();
    const Vector2 size{part.width * screen.width * PixelsPerUnit, part.height * screen.height * PixelsPerUnit};
    const auto piece = MakePiece("Workbench/ScreenButton", {{"$width", size.x - 2}, {"$height", size.y - 2}}, node);
    piece->name = caption;
    // Offset of the button's centre from the screen's centre, with y pointing up: {0, 0.9, 1, 0.1}
    // gives x = 0 and y = -0.45 times the height.
    piece->SetLocalPosition(
        {(part.x + part.width / 2 - 0.5f) * screen.width, (0.5f - part.y - part.height / 2) * screen.height});
    const auto button = piece->Get<CommonButton>();
    button->SetText(CustomTextMesh::StripSymbols(caption));
    button->Init(owner, std::move(onPress));
    return button;
}

// Leaves node null, so that a later Add makes a new one.
void ScreenButtons::Clear() { Destroy(std::exchange(node, nullptr)); }

void ScreenChoice::Show(Rect part, const std::vector<std::string>& captions, int nowChosen,
                        std::function<void(int)> pick) {
    buttons.Clear();
    each.clear();
    onPick = std::move(pick);
    const float height = part.height / static_cast<float>(captions.size());
    for (int i = 0; i < std::ssize(captions); i++)
        each.push_back(buttons.Add({part.x, part.y + height * static_cast<float>(i), part.width, height},
                                   captions[static_cast<size_t>(i)], [this, i] { Pick(i); }));
    // Calls Mark and not Pick, so that showing the column doesn't call onPick.
    Mark(nowChosen);
}

void ScreenChoice::Mark(int index) {
    chosen = index;
    for (int i = 0; i < std::ssize(each); i++)
        each[static_cast<size_t>(i)]->SetBackground(i == chosen ? "button_gold" : "button_grey");
}

void ScreenChoice::Pick(int index) {
    if (index == chosen) return;
    // Marks first, so that chosen is already the new index while onPick runs.
    Mark(index);
    onPick(index);
}
