#pragma once
#include <algorithm>
#include <vector>

/// What the server tells page by page: a guild's members or its posts. `Id` is the member that tells two rows apart.
template <class Row, auto Id>
struct PagedList {
    static constexpr size_t PageSize = 5;
    std::vector<Row> all, lastPage; // the second: what the latest page has added
    bool nextPageExist = true, leftSlotInPage = false;
    uint8_t currentPageNumber = 1; // to ask for next
    bool isForceReload = false;    // the next one is the first again

    void Refresh() { *this = {}; }
    void AddPage(std::vector<Row> page, bool hasNext) {
        leftSlotInPage = !hasNext && page.size() < PageSize;
        std::erase_if(page, [this](const Row& row) { return Find(row.*Id) != nullptr; });
        lastPage = std::move(page);
        all.insert(all.end(), lastPage.begin(), lastPage.end());
        nextPageExist = hasNext;
        if (hasNext) currentPageNumber++;
    }
    Row* Find(int id) {
        const auto found = std::ranges::find(all, id, Id);
        return found == all.end() ? nullptr : &*found;
    }
    void Remove(int id) {
        std::erase_if(all, [id](const Row& row) { return row.*Id == id; });
    }
};
