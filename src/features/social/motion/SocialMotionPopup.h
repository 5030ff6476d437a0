#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class Kit2dSprite;
class Kit2dUIScrollableArea;
class SocialMotionSlot;

/// The hero's social motions, twelve per page, followed by those that the hero doesn't have yet. Tapping one plays it
/// for everyone nearby.
class SocialMotionPopup : public OrvaneUIPopup {
public:
    void OnClickSlot(SocialMotionSlot& slot);
    void Repaint();
    int nowPage() const { return _nowPage; }
    int maxPage() const { return (static_cast<int>(socialSlotList.size()) - 1) / 12; }

    void SetScreen(const OpenRequest& data) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    using Ids = std::vector<int>;
    void MakePages(size_t slots);
    void Show(const Ref<SocialMotionSlot>& slot, int id, bool isOpen, int page);
    void ShowLocked(const SocialMotionSlot& slot);
    void Play(const SocialMotionSlot& slot);
    void SetNowPage(int page);
    void SetPageScroll(bool smooth);
    float pageValue() const { return maxPage() < 1 ? 0 : static_cast<float>(_nowPage) / static_cast<float>(maxPage()); }
    int PageOfScroll() const;
    void MoveNextPage() { SetNowPage(std::min(_nowPage + 1, maxPage())); }
    void MovePrevPage() { SetNowPage(std::max(_nowPage - 1, 0)); }

    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<SceneObject> pageTemplate, pageGroup, socialPos; // a page, the dots, and the recently used motions
    Ref<Kit2dSprite> pageImage;                          // a dot
    Ref<SocialMotionSlot> slotTemplate;
    std::string pageOnSpriteName, pageOffSpriteName;

    std::vector<Ref<SceneObject>> pages;
    std::vector<Ref<Kit2dSprite>> pageImageList;
    std::vector<Ref<SocialMotionSlot>> socialSlotList, lastSocialSlotList;
    Ids lastSocialList; // the most recent motion is last
    int _nowPage = -1;
    bool autoMoving = true; // whether the list is scrolling to the page
};
