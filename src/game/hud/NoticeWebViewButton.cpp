#include "game/hud/NoticeWebViewButton.h"

#include "engine/Fields.h"
#include "ground/data/texts/cText.h"
#include "user/services/WebViewPopup.h"

COMPONENT(NoticeWebViewButton);

static constexpr int NoticesText = 269904;

void NoticeWebViewButton::NameFields(Fields& f) {
    f("url", url);
    f.Action("OpenNoticeUI", &NoticeWebViewButton::OpenNoticeUI);
}

void NoticeWebViewButton::OpenNoticeUI() { WebViewPopup::Open(cText::GetText(NoticesText), url); }
