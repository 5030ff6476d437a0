#include "features/guild/windows/GuildWritingPopup.h"

#include "game/Window.h"
#include "ground/core/util/GameObjectUtilsKinds.h"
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
}

void GuildWritingPopup::Confirm() {
    const OnText commit = OnClickCheckButton;
    const std::string text = inputText->Text();
    Close();
    if (commit) commit(text);
}
