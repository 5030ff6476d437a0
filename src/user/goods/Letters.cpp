#include "user/goods/Letters.h"

#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/badges/InducingObject.h"

void TellOfMail(const std::string& text, std::function<void()> then) {
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    OrvaneUIManager::YesPopup(text, std::move(then));
}

void TellOfMail(int textId, std::function<void()> then) { TellOfMail(cText::GetText(textId), std::move(then)); }

void TellOfFullBag(int mailed, std::function<void()> then) {
    TellOfMail(FilledText(PurchaseTexts::CountMailed, {{ReplacingValueType::COUNT, mailed}}), std::move(then));
}

/// Returns the text with this id or, if the id is 0, the record's own text.
static std::string TextOr(int id, const RecordReader& read, std::string_view key) {
    return id != 0 ? cText::GetText(id) : read.Get<std::string>(key);
}

TicketGiftData::TicketGiftData(const GSObject& letter) {
    const RecordReader read("letter", letter);
    read("1", seq)("2", uid)("3", whois_id)("4", contents_id)("5", gift_type)("6", gift)("9", insert_dt);
    contents = TextOr(contents_id, read, "0");
    senderName = TextOr(whois_id, read, "11");
}

LetterGiftData::LetterGiftData(const GSObject& letter) : GiftData(TicketGiftData(letter)) {
    RecordReader("letter", letter)("7", gift_option)("8", item_count)("10", lid);
}

BuddyPointGiftData::BuddyPointGiftData(const GSObject& letter) : GiftData(E_GIFT_TYPE::BUDDY_POINT, 0, 0) {
    const RecordReader read("friend's letter", letter);
    read("1", seq)("2", uid)("3", contents_id)("4", senderName)("6", insert_dt);
    item_count = read.Get<int16_t>("5");
    contents = TextOr(contents_id, read, "0");
}
