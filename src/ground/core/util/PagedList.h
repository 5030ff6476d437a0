#pragma once
#include <algorithm>
#include <vector>

/// How far a list has come that the server tells page by page, one after another.
struct PageCount {
    int currentPageNumber = 1; // to ask for next; the first is 1
    bool nextPageExist = true;

    void Count(bool hasNext) {
        currentPageNumber++;
        nextPageExist = hasNext;
    }
    /// For when a row has gone. Pages are cut by position: all later rows move up, and the first of the next page is now
    /// the last of a page that is here already. Ask for that one again, at once.
    void AskLastPageAgain() {
        if (currentPageNumber > 1) currentPageNumber--;
    }
};

/// Such a list, as far as it is here. `Id` is the member that tells two rows apart.
///     PagedList<GuildMember, &GuildMember::cid> members;
///     if (members.nextPageExist) RequestPage(members.currentPageNumber);
///     members.AddPage(ReadRows<GuildMember>("guild member", reply, "1"), reply.GetBool("2"));
template <class Row, auto Id>
struct PagedList : PageCount {
    std::vector<Row> all;

    void Refresh() { *this = {}; }
    /// Leaves out what is here already: rows that come push others onto the next page.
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
