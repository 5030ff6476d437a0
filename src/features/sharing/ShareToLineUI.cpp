#include "features/sharing/ShareToLineUI.h"

#include "engine/Text.h"
#include "features/sharing/ShareToLinePresenter.h"
#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"

#include <regex>

COMPONENT(UIInviteRewardBar);
COMPONENT(ShareToLineUI);

static constexpr int FriendsText = 263257, CodeText = 263251, LevelText = 263252, EnterCodeText = 263253,
                     MalformedCodeText = 263254, CodeLength = 8;

// A reward row.

void UIInviteRewardBar::NameFields(Fields& f) {
    f("textMain", textMain);
    f("rewards", rewards);
    f("btnReceive", btnReceive);
    f("goComplete", goComplete);
}

void UIInviteRewardBar::SetData(const LineRewardData& data) {
    lineRewardData = data;
    textMain->SetText(FilledText(FriendsText, {{"{value}", data.inviteCount}}));
    const bool isGrown = OwnData().Level() >= data.rewardLimitLevel;
    const bool isTaken = isGrown && data.GetReceiveType() == LineRewardData::AlreadyReceive;
    btnReceive->Init(this, [this] { onReceiveReward(lineRewardData); });
    btnReceive->SetActive(!isTaken);
    btnReceive->SetBlock(!isGrown || data.GetReceiveType() != LineRewardData::Possible);
    goComplete->SetActive(isTaken);
    rewards->Show(data.rewardList);
}

// The window.

void ShareToLineUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("btnInput", btnInput);
    f("btnShare", btnShare);
    f("textInvitationCode", textInvitationCode);
    f("textDescription", textDescription);
    f("textCount", textCount);
    f("wrapContent", wrapContent);
}

void ShareToLineUI::OnStart() {
    OrvaneUIPopup::OnStart();
    presenter = std::make_shared<ShareToLinePresenter>();
    wrapContentHelper = wrapContent->ToHelper<UIInviteRewardBar, LineRewardData>();
    btnInput->Init(this, &ShareToLineUI::OnClickedBtnInput);
    btnShare->Init(this, [this] { presenter->SendShareToLine(); });
    presenter->onActive.Add(this, [this](bool shows) {
        DeactivateIntentionally = !shows;
        SetVisible(shows);
    });
    presenter->onChanged.Add(this, &ShareToLineUI::Repaint);
    presenter->Init();
}

void ShareToLineUI::Repaint() {
    btnInput->SetBlock(!presenter->GetCanSendInviteCode());
    textInvitationCode->SetText(FilledText(CodeText, {{"{value}", presenter->GetInvitationCode()}}));
    textDescription->SetText(FilledText(LevelText, {{"{level}", presenter->GetInviteLimiteLevel()}}));
    textCount->SetText(Format("{0}/{1}", presenter->GetInvitedCount(), presenter->GetMaxInviteCount()));
    wrapContentHelper->SetData(presenter->GetInvitedRewardList(), false);
    for (const auto& bar : wrapContentHelper->GetCompList())
        bar->onReceiveReward = Bound(this, [this](const LineRewardData& data) {
            presenter->SendLineFriendCodeReward(static_cast<uint8_t>(data.rewardStep + 1));
        });
}

void ShareToLineUI::OnClickedBtnInput() {
    const auto commit = Bound(this, [this](const std::string& input) { OnTrySendInviteCode(input); });
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INPUT_TEXT,
        std::make_shared<CommonPopup_InputText>(cText::GetText(EnterCodeText), commit, 0, CodeLength, false));
}

void ShareToLineUI::OnTrySendInviteCode(const std::string& input) {
    static const std::regex hexPattern("[A-Fa-f0-9]{8}");
    const std::string code = Text::ToUpper(input);
    const bool isOwn = code == presenter->GetInvitationCode();
    if (!isOwn && std::regex_search(code, hexPattern)) return presenter->SendSendInviteCode(code);
    OrvaneUIManager::YesPopup(isOwn ? RefusalTexts::NotToYourself : MalformedCodeText,
                              Bound(this, [this] { OnClickedBtnInput(); }));
}
