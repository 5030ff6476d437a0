#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

/// Filters for the market's item search.
enum class E_ITEM_DETAIL_TYPE : uint8_t {
    NONE = 0,
    WEAPON = 1,
    ARMOR = 2,
    COSTUME = 4,
    ETC = 5,
    PET = 6,
    FURNITURE = 7
};

// Queries. Equal queries have the same pages.

struct FirstSearchMetaData {
    static constexpr uint8_t EverySubType = 255;
    std::string name;
    uint8_t productType = 0, subType = EverySubType; // productType: an E_GIFT_TYPE
    E_ITEM_DETAIL_TYPE detailType{};
    bool operator==(const FirstSearchMetaData& other) const {
        return name == other.name && productType == other.productType && subType == other.subType;
    }
};
struct SecondSearchMetaData {
    int groupId = 0;
    uint8_t productType = 0, grade = 0, sortOrder = 0;
    bool operator==(const SecondSearchMetaData&) const = default;
};
struct MyProductMetaData {
    uint8_t infoType = 0; // 1 requests sold things instead of current listings
    bool operator==(const MyProductMetaData&) const = default;
};

/// Caches the pages of one query. A different query clears the cache.
template <class Query, class Row>
class ExchangePages {
public:
    struct Page {
        int seq = 0;
        bool hasNextPage = false;
        std::vector<Row> rows;
    };

    const Page* Find(const Query& wanted, int number) { // null if the page isn't cached
        if (query != wanted) {
            Clear();
            query = wanted;
        }
        const auto found = pages.find(number);
        return found == pages.end() ? nullptr : &found->second;
    }
    const Page& Keep(Page page) { return pages[page.seq] = std::move(page); }
    void Clear() {
        query.reset();
        pages.clear();
    }
    const std::map<int, Page>& All() const { return pages; }

private:
    std::optional<Query> query;
    std::map<int, Page> pages;
};
