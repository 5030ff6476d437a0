#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

#include <string>

struct MailContentsData;

/// A certain number of some thing: a reward, a product, a drop, or a letter in the mailbox. All except letters use only
/// gift_type, gift and item_count.
struct GiftData {
    GiftData() = default;
    explicit GiftData(uint8_t type) : gift_type(type) {}
    GiftData(uint8_t type, int gift, int count) : gift_type(type), gift(gift), item_count(count) {}
    GiftData(E_GIFT_TYPE type, int gift, int count) : GiftData(static_cast<uint8_t>(type), gift, count) {}

    int64_t seq = 0; // serial number of the letter
    int uid = 0;
    int whois_id = 0;      // text id of the sender's name; 0 if senderName is used
    int contents_id = 0;   // text id of the letter's text; 0 if `contents` is used
    uint8_t gift_type = 0; // an E_GIFT_TYPE
    int gift = 0;          // id of the item, pet or furniture; 0 for currencies
    int gift_option = 0;
    int item_count = 0;
    int64_t insert_dt = 0; // time until the letter expires, in milliseconds
    int lid = 0;
    std::string contents, senderName;
    bool isMailReceived = false;

    E_GIFT_TYPE Kind() const { return static_cast<E_GIFT_TYPE>(gift_type); }
    bool IsTradableType() const;
    const ::MailContentsData* MailContentsData() const; // null if there is no such row, which is logged
    std::string ToString() const;
    bool operator==(const GiftData&) const = default;
};
