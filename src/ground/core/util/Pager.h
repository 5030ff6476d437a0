#pragma once
#include "engine/DateTime.h"
#include "engine/Observable.h"

template <class TItem>
struct Page {
    bool HasNextPage = false;
    std::vector<TItem> Items;
};

/// Loads a list from the server page by page, one request at a time, with a pause between requests.
///     pager.OnPageRefreshed().Subscribe(this, &HistoryUI::Show);
///     pager.RequestNextPage(); // at first, and whenever the list is scrolled to its end
template <class TItem>
class Pager : public Mortal {
public:
    using PageList = std::vector<std::vector<TItem>>;
    using Request = std::function<Observable<Page<TItem>>(int pageNumber)>; // counted from 0

    Pager(int requestBlockSeconds, Request requestGenerator)
        : _requestBlockSeconds(requestBlockSeconds), _requestGenerator(std::move(requestGenerator)) {}

    /// Does nothing during the pause, during a request, or after the last page. If a request failed, the next call
    /// repeats it.
    void RequestNextPage() {
        if (blockTime > DateTime::UtcNow() || !underWay.Ended() || isLastPage || !_requestGenerator) return;
        blockTime = DateTime::UtcNow().AddSeconds(_requestBlockSeconds);
        const Ref<Pager> self = this; // a page that arrives immediately may destroy this pager
        const Subscription request = _requestGenerator(PageCount()).First().Subscribe(this, &Pager::AddPage);
        if (self) underWay = request;
    }

    bool IsLastPage() const { return isLastPage; }
    int PageCount() const { return static_cast<int>(_pages.size()); }
    const PageList& Pages() const { return _pages; }
    /// Emits all pages loaded so far, whenever a new one has arrived. Completes after the last page.
    Observable<PageList> OnPageRefreshed() const { return _onPageRefreshedSubject; }

    void Dispose() {
        underWay.Dispose();
        if (_onPageRefreshedSubject.HasObservers()) _onPageRefreshedSubject.Complete();
    }

private:
    void AddPage(const Page<TItem>& page) {
        underWay = {};
        isLastPage = !page.HasNextPage;
        _pages.push_back(page.Items);
        if (!_onPageRefreshedSubject.HasObservers()) return;
        const Ref<Pager> self = this;
        _onPageRefreshedSubject.Next(PageList(_pages));
        if (self && isLastPage) _onPageRefreshedSubject.Complete();
    }

    int _requestBlockSeconds;
    Request _requestGenerator;
    PageList _pages;
    DateTime blockTime;
    bool isLastPage = false;
    Subscription underWay;
    Subject<PageList> _onPageRefreshedSubject;
};
