#pragma once
#include "features/guild/windows/GuildTab.h"
#include "game/guild/GuildData.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class Kit2dSlicedSprite;

/// A post, or the notice. Tapping it shows the full text.
class GuildBoardSlot : public Component {
public:
    void Init(const GuildBoardData& post);
    void Open(bool on);
    std::string GetText() const; // the original text
    float Height() const;        // in pixels
    const GuildBoardData& Post() const { return data; }
    Signal<Ref<GuildBoardSlot>> SelectAction;
    Signal<> OnEdit;
    void NameFields(Fields& f) override;

private:
    static std::string TimeOf(const GuildBoardData& post);
    void Resize(bool isOpen);
    void Select() { SelectAction(this); }
    void Edit();
    void Delete();
    GuildBoardData data;
    Ref<CustomTextMesh> nameTMesh, preview, content, dateTMesh;
    Ref<Kit2dSlicedSprite> baseBG;
    Ref<SceneObject> editButton, deleteButton;
    float closedHeight = 0; // height of the closed background, in pixels
};

class GuildBoard : public GuildTab {
public:
    void Init() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void Refresh();
    void RefreshNotice();
    void FitNotice(float scrolled = 0); // scrolled: 0 to 1, how far the notice is scrolled
    void ShowDetail(Ref<GuildBoardSlot> touched);
    void Write();
    void EditNotice();
    RowList<GuildBoardSlot> list;
    Ref<GuildBoardSlot> noticeSlot, openSlot;
    Ref<Kit2dUIScrollableArea> noticeArea; // scroll area of the notice
};
