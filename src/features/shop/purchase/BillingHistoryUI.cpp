/*
 * Loads the account's payments page by page and shows them as one list. SetScreen builds a pager
 * whose source is GetBillingHistoryItemStream; each refresh joins the loaded pages, sorts them,
 * numbers the rows and hands them to the scrolling list, which asks the pager for more. Replies
 * are turned into items by ItemOf, and each slot only displays its item. Leaving by either back
 * path goes through GoBack, which also runs the action given to Open.
 */
#include "features/shop/purchase/BillingHistoryUI.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/Window.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/records/DCharSimpleInfo.h"

COMPONENT(BillingHistorySlot);
COMPONENT(BillingHistoryUI);

static constexpr int RequestBlockSeconds = 3;

void BillingHistorySlot::NameFields(Fields& f) {
    f("_titleText", _titleText);
    f("_characterNameText", _characterNameText);
    f("_timeStampText", _timeStampText);
    f("_backgroundSprite", _backgroundSprite);
}

void BillingHistorySlot::SetData(const BillingHistoryItem& item) {
    _titleText->SetText(item.ProductTitle);
    _characterNameText->SetText(item.CharacterName);
    // The stored time is converted to the device's time zone just for display; sorting uses the
    // unconverted value.
    _timeStampText->SetText(Times::OnDevice(item.TimeStamp).ToString("yyyy-MM-dd\nHH:mm:ss"));
    // The stripe follows from the row number, so rows must be numbered before the slots are
    // filled.
    _backgroundSprite->SetSprite(Constants::GetStripeSpriteName(item.Row));
}

void BillingHistoryUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("_wrapContent", _wrapContent);
    f("_emptyText", _emptyText);
    f.Action("GoBack", &BillingHistoryUI::GoBack);
}

static BillingHistoryItem ItemOf(const Record& entry) {
    const RecordReader read("payment", *entry);
    // The payment holds only a character id. If the account no longer lists that character, the
    // payment is still shown, under the name "Unknown".
    const auto character = AccountDataManager::Instance()->FindCharacter(read.Get<int>("1"));
    return {character ? character->name : "Unknown", cText::GetText(read.Get<int>("2")),
            CommonUtil::LongToDateTime(read.Get<int64_t>("3"))};
}

/// If the server refuses, the list ends here; without a reply, the page can be requested again.
Observable<Page<BillingHistoryItem>> BillingHistoryUI::GetBillingHistoryItemStream(int page) {
    // The subject is shared with the callback, because the reply arrives after this method has
    // returned.
    const auto loaded = std::make_shared<Subject<Page<BillingHistoryItem>>>();
    guard.Ask(Protocol::REQUEST_BILLING_HISTORY, Keys({{"1", page}}), {}, [loaded](const RequestGuard::Answer& answer) {
        // A non-zero code means that the server answered with a refusal, which is passed on as an
        // empty page. Otherwise the stream completes without delivering a page.
        if (!answer) return answer.code ? loaded->Next({}) : loaded->Complete();
        const RecordReader read("payments", *answer.reply);
        Page<BillingHistoryItem> come{read.Get<bool>("2"), {}};
        for (const Record& entry : read.Objects("1")) come.Items.push_back(ItemOf(entry));
        loaded->Next(come);
    });
    return *loaded;
}

Ref<OrvaneUIControl> BillingHistoryUI::Open(std::function<void()> onBack) {
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_BILLING_HISTORY);
    // SetScreen reads the action back under this same key and type, so the two places must change
    // together.
    request->Put("ON_BACK_BUTTON_CLICKED", std::move(onBack));
    return OrvaneUIManager::OpenUIControl(request);
}

void BillingHistoryUI::SetScreen(const OpenRequest& data) {
    _backButtonAction = RequestAs<CreateData>(data).Get<std::function<void()>>("ON_BACK_BUTTON_CLICKED");
    _pager = std::make_unique<Pager<BillingHistoryItem>>(
        RequestBlockSeconds, [this](int page) { return GetBillingHistoryItemStream(page); }); // the window owns it
    // The list and the subscription are set up before the first page is requested, since the
    // refresh handler needs the helper and would otherwise miss a page that arrives at once.
    helper = _wrapContent->ToHelper<BillingHistorySlot, BillingHistoryItem>(
        Bound(this, [this] { _pager->RequestNextPage(); }));
    _pager->OnPageRefreshed().Subscribe(this, [this](const auto& pages) {
        std::vector<BillingHistoryItem> all;
        // Each refresh hands over all pages so far, so the list is rebuilt from scratch and not
        // appended to.
        for (const auto& page : pages) all.insert(all.end(), page.begin(), page.end());
        SetBillingHistoryItems(std::move(all));
    });
    _pager->RequestNextPage();
}

void BillingHistoryUI::SetBillingHistoryItems(std::vector<BillingHistoryItem> items) {
    _emptyText->SetActive(items.empty());
    // Payments with equal times keep the order in which the server sent them, so rows don't swap
    // places when another page arrives.
    std::ranges::stable_sort(items, std::greater(), &BillingHistoryItem::TimeStamp);
    // Numbered after sorting, so that the stripes alternate in the order shown: the newest payment
    // gets row 0.
    for (int row = 0; BillingHistoryItem & each : items) each.Row = row++;
    helper->SetData(std::move(items), false);
}

void BillingHistoryUI::GoBack() {
    // Copied before closing, so that the call below doesn't depend on the window's members still
    // existing.
    const auto back = _backButtonAction;
    Close();
    if (back) back();
}

bool BillingHistoryUI::OnClickBackBtn() {
    GoBack();
    return true;
}
