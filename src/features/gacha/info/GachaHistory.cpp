#include "features/gacha/info/GachaHistory.h"

#include "engine/Numbers.h"
#include "engine/Text.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(GachaHistorySlot);
COMPONENT(GachaHistoryUI);
COMPONENT(GachaHistoryDetailSlot);
COMPONENT(GachaHistoryDetailPopup);

// Reading past draws.

void GachaHistoryItem::SetGoods(const std::string& text) {
    for (const std::string& piece : Text::Split(text, ",", true)) {
        InfoCount++;
        const auto parts = Text::Split(piece, ":");
        int kind = 0, id = 0;
        if (parts.size() == 2 && TryParse(parts[0], kind) && TryParse(parts[1], id))
            Infos.emplace_back(static_cast<E_GIFT_TYPE>(kind), id, 1);
    }
}

GachaHistoryItem GachaHistoryItem::Of(const Record& draw) {
    const RecordReader read("past draw", *draw);
    GachaHistoryItem item{cText::GetText(read.Get<int>("1")), PayType::GetPayType(read.Get<uint8_t>("3")),
                          read.Get<int>("2"), CommonUtil::LongToDateTime(read.Get<int64_t>("4")), {}};
    item.SetGoods(read.Get<std::string>("5"));
    return item;
}

// List.

void GachaHistorySlot::NameFields(Fields& f) {
    f("_backgroundSprite", _backgroundSprite);
    f("_titleText", _titleText);
    f("_valueText", _valueText);
    f("_timeStampText", _timeStampText);
    f("_iconSprite", _iconSprite);
    f.Action("OnClickButton", &GachaHistorySlot::OnClickButton);
}

void GachaHistorySlot::SetData(const GachaHistoryRow& row) {
    _currentHistoryItem = row.item;
    const GachaHistoryItem& item = _currentHistoryItem;
    const bool byTicket = item.PayType == PayType::GACHA_ITEM;
    const bool isPaid = item.PayType && item.PayType != PayType::NONE && item.PayType != PayType::FREE_GATCHA;
    _titleText->SetText(item.ProductTitle);
    _iconSprite->Object().SetActive(isPaid);
    _valueText->Object().SetActive(isPaid);
    if (isPaid) _iconSprite->SetSprite(!byTicket ? item.PayType->imgId() : item.InfoCount < 2 ? "etc_478" : "etc_471");
    _valueText->SetText(byTicket ? "1" : std::to_string(item.Value));
    _timeStampText->SetText(Times::OnDevice(item.TimeStamp).ToString("yyyy-MM-dd\nHH:mm:ss"));
    _backgroundSprite->SetSprite(Constants::GetStripeSpriteName(row.index));
}

void GachaHistorySlot::OnClickButton() {
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_GACHA_HISTORY_DETAIL);
    request->Put("GACHA_HISTORY_ITEM", _currentHistoryItem);
    OrvaneUIManager::OpenUIControl(request);
}

void GachaHistoryUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("_wrapContent", _wrapContent);
}

void GachaHistoryUI::SetScreen(const OpenRequest&) {
    constexpr int failedText = 269495;
    helper = _wrapContent->ToHelper<GachaHistorySlot, GachaHistoryRow>();
    helper->SetData({}, false);
    isLoading = true;
    uiManager->StartLoading();
    guard.Ask(Protocol::REQUEST_GACHA_HISTORY, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        EndLoading();
        if (answer.outcome == RequestGuard::Outcome::Refused) return; // the error has been explained
        if (answer) try {
                return SetHistoryItems(answer.reply);
            } catch (const FormatError& error) {
                Debugs::LogException(error);
            }
        OrvaneUIManager::YesPopup(failedText, Bound(this, [this] { Close(); }));
    });
}

void GachaHistoryUI::SetHistoryItems(const Record& reply) {
    std::vector<GachaHistoryRow> rows;
    for (const Record& draw : RecordReader("past draws", *reply).Objects("1"))
        rows.push_back({GachaHistoryItem::Of(draw)});
    std::ranges::stable_sort(rows, std::greater(), [](const GachaHistoryRow& row) { return row.item.TimeStamp; });
    for (size_t i = 0; i < rows.size(); i++) rows[i].index = static_cast<int>(i);
    helper->SetData(std::move(rows), false);
}

void GachaHistoryUI::EndLoading() {
    if (std::exchange(isLoading, false)) uiManager->EndLoading();
}
void GachaHistoryUI::Close() {
    EndLoading();
    OrvaneUIPopup::Close();
}

// Details of a draw.

void GachaHistoryDetailSlot::NameFields(Fields& f) {
    f("_slotPos", _slotPos);
    f("_nameText", _nameText);
}

void GachaHistoryDetailSlot::SetData(const GiftData& info) {
    _slotPos->Show({info});
    _nameText->SetText(CommonUtil::GetGiftDataToName(info));
}

void GachaHistoryDetailPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("_titleText", _titleText);
    f("_wrapContent", _wrapContent);
}

void GachaHistoryDetailPopup::SetScreen(const OpenRequest& data) {
    const auto item = RequestAs<CreateData>(data).GetValue<GachaHistoryItem>("GACHA_HISTORY_ITEM");
    _titleText->SetText(item.ProductTitle);
    helper = _wrapContent->ToHelper<GachaHistoryDetailSlot, GiftData>();
    helper->SetData(item.Infos, false);
}
