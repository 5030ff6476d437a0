#include "ground/ui/widgets/popups/TextBoardUI.h"

#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(TextBoardUI);

void TextBoardUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("title", title);
    f("text", text);
}

void TextBoardUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    title->SetText(request.Get<std::string>("TITLE"));
    text->SetText(request.Get<std::string>("TEXT"));
}
