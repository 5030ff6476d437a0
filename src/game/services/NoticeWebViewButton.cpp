#include "game/services/NoticeWebViewButton.h"

#include "engine/Fields.h"
#include "game/services/WebViewPopup.h"
#include "ground/data/texts/cText.h"

COMPONENT(NoticeWebViewButton);

static constexpr int NoticesText = 269904;

void NoticeWebViewButton::NameFields(Fields& f) {
    f("url", url);
    f.Action("OpenNoticeUI", &NoticeWebViewButton::OpenNoticeUI);
}

void NoticeWebViewButton::OpenNoticeUI() { WebViewPopup::Open(cText::GetText(NoticesText), url); }
