/*
 * Measures a text and frames the result in the overlay. Enabling the component looks up the
 * PlainText and its font once and hides the text's own fields in the panel; disabling or
 * destroying it shows them again. WrapText inserts no line breaks: it adds up glyph widths and
 * stores the size in restrictedArea, which DrawArea reads each time the overlay draws.
 */
#include "devtools/drawing/TestText.h"

#include "devtools/bench/Overlay.h"
#include "engine/Fields.h"
#include "engine/Text.h"
#include "engine/draw/Font.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/CustomUtilsNumbers.h"
#include "ground/core/util/CustomUtilsScene.h"

COMPONENT(TestText);

void TestText::NameFields(Fields& f) {
    f("textSize", textSize);
    f("restrictedArea", restrictedArea);
    f("fitToArea", fitToArea);
    f("forceScale", forceScale);
    f.Action("UpdateText", &TestText::UpdateText);
    f.Action("WrapText", &TestText::WrapText);
    f.Action("Toggle", &TestText::Toggle);
}

void TestText::OnWake() { Overlay::Instance()->OnDraw.Add(this, &TestText::DrawArea); }

// Setup must come first: without tMesh, ToggleTextMesh does nothing and the text's fields would
// stay visible.
void TestText::OnEnable() {
    Setup();
    UpdateText();
    ToggleTextMesh(false);
}

void TestText::Setup() {
    if (tMesh) return;
    tMesh = Object().Get<PlainText>();
    dynamicFont = Resources::Load<Font>("Font/" + tMesh->fontName);
    text = tMesh->text;
}

void TestText::UpdateText() {
    if (forceScale) ResetScale();
}

void TestText::ResetScale() {
    const auto parent = Object().Parent();
    const Matrix4 undo = parent ? parent->Matrix().Inverse() : Matrix4{};
    // The local scale cancels the parent's: a parent at scale 2 gives 0.5 here, and 2 * 0.5 is 1
    // again.
    Object().SetLocalScale(CustomUtils::ExtractScaleFromMatrix(undo));
    Object().SetLocalRotation(CustomUtils::GetRotation(undo));
}

void TestText::ToggleTextMesh(bool on) {
    if (const auto panel = FieldsPanel::Instance(); tMesh && panel) panel->SetHidden(tMesh, !on);
}

void TestText::Toggle() { ToggleTextMesh(FieldsPanel::Instance()->IsHidden(tMesh)); }

float TestText::CharacterSize() const {
    // A line height of 0.5 and a font size of 40 give 10 * 0.5 / (1.25 * 40) = 0.1. The font size
    // must not be 0.
    return 10 * tMesh->lineHeight / (LineHeight() * static_cast<float>(tMesh->fontSize));
}

void TestText::WrapText() {
    const int size = tMesh->fontSize;
    dynamicFont->Request(text, size);
    const std::vector<std::string> lines = Text::SplitAt(text, "\r\n");
    std::string word; // not reset at a line break: a word continues on the next line
    int wordWidth = 0, widest = 0;
    for (const std::string& line : lines) {
        int lineWidth = 0;
        for (const char32_t each : Text::Codes(line)) {
            const int width = CustomUtils::GetGlyphWidth(*dynamicFont, each, size);
            lineWidth += width;
            if (each == ' ') {
                Debugs::LogFormat("<color=red>{0}</color> <color=yellow>{1}</color>", word, wordWidth);
                word.clear();
                wordWidth = 0;
            } else {
                word += Text::FromCode(each);
                wordWidth += width;
            }
        }
        Debugs::Log(lineWidth);
        widest = std::max(widest, lineWidth);
    }
    // With a character size of 0.1, a widest line of 200 pixels becomes 200 * 0.1 * 0.1 = 2 units.
    // In the height the font size cancels out, which leaves line height times lines: 3 lines of
    // 0.5 give 1.5.
    restrictedArea = {
        static_cast<float>(widest) * 0.1f * CharacterSize(),
        CharacterSize() * LineHeight() * static_cast<float>(size) * 0.1f * static_cast<float>(lines.size())};
}

void TestText::DrawArea() {
    Overlay& overlay = *Overlay::Instance();
    overlay.matrix = {};
    overlay.color = {1, 0, 0};
    // The box is given by its centre, so these halves put its upper left corner at x = 0, y = 0.
    // Only z follows the object.
    overlay.WireBox({restrictedArea.x * 0.5f, restrictedArea.y * -0.5f, Object().Position().z},
                    {restrictedArea.x, restrictedArea.y, 0.1f});
}
