/*
 * Runs a popup with a text box whose letters shrink as the text grows. SetScreen measures the
 * label at its original size and empties the box, so InitStr has to come after it: it fills in the
 * notice and calls Fit, which needs those measures. Confirm hands the text to the callback that
 * InitStr stored.
 */
#include "features/guild/windows/GuildWritingPopup.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "game/Window.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/ui/widgets/controls/CustomInputText.h"

COMPONENT(GuildWritingPopup);

void GuildWritingPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("jobIcon", jobIcon);
    f("levName", levName);
    f("inputText", inputText);
    f.Action("Confirm", &GuildWritingPopup::Confirm);
}

void GuildWritingPopup::SetScreen(const OpenRequest&) {
    letterSize = inputText->inputLabel->Size();
    // The width of the text area counts in letter sizes, so the product is the real line width. An
    // area of 20 at size 2 gives 40; at size 1, Fit sets the area to 40 and the lines stay as wide
    // as before.
    lineWidth = inputText->inputLabel->textArea.x * letterSize;
    inputText->OnTextChange.Add(this, [this](auto&&) { Fit(); });
    inputText->SetText("");
    GameObjectUtils::SetJobIcon(jobIcon, OwnData().Job());
    levName->SetText(Format("LV.{0} {1}", OwnData().Level(), CustomTextMesh::StripSymbols(OwnData().Name())));
}

void GuildWritingPopup::InitStr(const std::string& shown, OnText commit, bool isNotice) {
    static constexpr int noticeHint = 262052;
    OnClickCheckButton = std::move(commit);
    inputText->emptyDisplayText = isNotice ? cText::GetText(noticeHint) : shown;
    if (isNotice) inputText->SetText(shown);
    inputText->Change();
    Fit();
}

/// Reduces the size of long texts, so that they fit into the box.
void GuildWritingPopup::Fit() {
    static constexpr float margin = 20 / PixelsPerUnit, smallest = 0.5f, step = 0.1f;
    CustomTextMesh& label = *inputText->inputLabel;
    const float room = inputText->Object().Get<BoxCollider>()->size.y - margin;
    // Starts at full size on each call, so the letters grow again when text is deleted. The first
    // size that fits wins; if none does, the smallest one tried remains.
    for (float share = 1; share >= smallest; share -= step) {
        label.SetSize(letterSize * share);
        label.textArea.x = lineWidth / label.Size();
        if (label.GetTextMeshHeight() <= room) return;
    }
}

void GuildWritingPopup::Confirm() {
    // if the text is refused, the popup stays open, so that the player can correct it
    if (!OnClickCheckButton || OnClickCheckButton(inputText->Text())) Close();
}
