#pragma once
#include <algorithm>
#include <vector>

/// How much has been loaded of a list that the server sends page by page.
struct PageCount {
    int currentPageNumber = 1; // the next page to request, counted from 1
    bool nextPageExist = true;

    void Count(bool hasNext) {
        currentPageNumber++;
        nextPageExist = hasNext;
    }
    /// Call this after a row was removed. All later rows have moved up, so the first row of the next page is now on the
    /// last page that was loaded. Request that page again immediately.
    void AskLastPageAgain() {
        if (currentPageNumber > 1) currentPageNumber--;
    }
};

/// The loaded rows of a list that the server sends page by page. `Id` is the member that identifies a row.
///     PagedList<GuildMember, &GuildMember::cid> members;
///     if (members.nextPageExist) RequestPage(members.currentPageNumber);
///     members.AddPage(ReadRows<GuildMember>("guild member", reply, "1"), reply.GetBool("2"));
template <class Row, auto Id>
struct PagedList : PageCount {
    std::vector<Row> all;

    void Refresh() { *this = {}; }
    /// Skips rows that are loaded already: when a row is added on the server, older rows move to the next page.
    void AddPage(std::vector<Row> page, bool hasNext) {
        std::erase_if(page, [this](const Row& row) { return Find(row.*Id) != nullptr; });
        all.insert(all.end(), std::make_move_iterator(page.begin()), std::make_move_iterator(page.end()));
        Count(hasNext);
    }
    Row* Find(const auto& id) {
        const auto found = std::ranges::find(all, id, Id);
        return found == all.end() ? nullptr : &*found;
    }
    void Remove(const auto& id) {
        std::erase_if(all, [&](const Row& row) { return row.*Id == id; });
    }
};
