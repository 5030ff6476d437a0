/*
 * Fills a popup with one row for each stat to explain. The stats travel in a StatDescPopupData
 * request, and SetScreen turns them into texts and rows.
 */
#include "features/growth/sheet/StatDescPopup.h"

#include "game/Window.h"
#include "ground/ui/framework/manager/UIScreen.h"

COMPONENT(StatDescPopup);
COMPONENT(StatDescTemplate);

StatDescPopupData::StatDescPopupData(StatShowable setting)
    : ScreenRequest(UIScreen::STAT_DESC_POPUP), setting(std::move(setting)) {}

void StatDescTemplate::NameFields(Fields& f) {
    f("tMesh", tMesh);
    f("line", line);
}

void StatDescTemplate::Init(const std::string& title, const std::string& desc, bool isLast) {
    tMesh->SetText(Format("{0}: {1}", title, desc));
    line->SetActive(!isLast);
}

void StatDescPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    stats.NameFields(f, "scrollArea", "statTemplate");
}

void StatDescPopup::SetScreen(const OpenRequest& data) {
    const auto texts = RequestAs<StatDescPopupData>(data).setting.GetTexts();
    stats.Fill(texts, [&](StatDescTemplate& row, const auto& text) {
        // The last row is recognised by its address, not its text, so Fill has to pass references
        // to the elements of texts itself.
        row.Init(text.first, text.second, &text == &texts.back());
    });
}
