/*
 * Shows the guild's notice above a list of posts and lets members read, write and delete.
 * GuildBoard subscribes to two signals of the guild manager, draws what is already loaded and then
 * requests the list, so replies arrive through Refresh and RefreshNotice. Slots report taps
 * through SelectAction to ShowDetail, which keeps at most one slot open, notice included, in
 * openSlot. Whenever the notice's height may have changed, FitNotice divides the fixed height
 * between the notice and the posts.
 */
#include "features/guild/windows/GuildBoard.h"

#include "engine/Pixels.h"
#include "features/guild/windows/GuildWritingPopup.h"
#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTexts.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollbar.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"

COMPONENT(GuildBoardSlot);
COMPONENT(GuildBoard);

void GuildBoardSlot::NameFields(Fields& f) {
    f("nameTMesh", nameTMesh);
    f("preview", preview);
    f("content", content);
    f("dateTMesh", dateTMesh);
    f("baseBG", baseBG);
    f("editButton", editButton);
    f("deleteButton", deleteButton);
    f("closedHeight", closedHeight);
    f.Action("Select", &GuildBoardSlot::Select);
    f.Action("Edit", &GuildBoardSlot::Edit);
    f.Action("Delete", &GuildBoardSlot::Delete);
}

void GuildBoardSlot::Init(const GuildBoardData& post) {
    static constexpr int noticeText = 261989;
    data = post;
    const std::string text = CustomTextMesh::StripSymbols(GetText());
    nameTMesh->SetText(post.IsNotice() ? cText::GetText(noticeText) : PlayerNames::Shown(post.name, post.cid));
    preview->SetText(text);
    content->SetText(text);
    dateTMesh->SetText(TimeOf(post));
    const bool isOwn = IsOwnCharacter(post.cid);
    // The notice can be changed by the guild's master alone; a post by an admin or its author. The
    // notice can be edited but not deleted, hence the extra condition on the delete button.
    const bool mayChange = post.IsNotice() ? Guilds()->g_bIsClientMaster() : Guilds()->IsAdmin() || isOwn;
    editButton->SetActive(mayChange);
    deleteButton->SetActive(mayChange && !post.IsNotice());
    Open(false);
}

std::string GuildBoardSlot::GetText() const {
    static constexpr int nothingText = 264067;
    return data.msg.empty() ? cText::GetText(nothingText) : data.msg;
}

/// In the server's local time.
std::string GuildBoardSlot::TimeOf(const GuildBoardData& post) {
    // Without a positive time the date stays blank instead of showing the start of the epoch.
    if (post.time <= 0) return "";
    return TimeWords::Moment(CommonUtil::LongToDateTime(post.time));
}

void GuildBoardSlot::Open(bool on) {
    preview->Object().SetActive(!on);
    content->Object().SetActive(on);
    Resize(on);
}

void GuildBoardSlot::Resize(bool isOpen) {
    const int lines = isOpen ? content->GetLineCount() : 1;
    // Derives the height of one line from the whole text, then adds the lines beyond the first to
    // the closed height. With a closedHeight of 60 and three lines measuring 54 pixels together, a
    // line is 18 and the background becomes 60 + 36 = 96. A closed slot counts as one line, so
    // nothing is added; the max calls keep an empty text from dividing by zero or shrinking the
    // background.
    const float line = content->GetTextMeshHeight() * PixelsPerUnit / static_cast<float>(std::max(1, lines));
    const float more = line * static_cast<float>(std::max(0, lines - 1));
    baseBG->SetDimensions({baseBG->Dimensions().x, closedHeight + more});
}

float GuildBoardSlot::Height() const { return baseBG->Dimensions().y; }

void GuildBoardSlot::Edit() {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION{100001});
    OnEdit();
}

void GuildBoardSlot::Delete() {
    static constexpr int sureText = 262044;
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_DELETE);
    // The number is copied now because the slot may show another post by the time the player
    // answers.
    OrvaneUIManager::YesNoPopup(cText::GetText(sureText),
                                [seq = data.seq] { GuildCommands::RequestGuildBoardDelete(seq); });
}

// Board.

void GuildBoard::NameFields(Fields& f) {
    list.NameFields(f);
    f("noticeSlot", noticeSlot);
    f("noticeArea", noticeArea);
    f.Action("Write", &GuildBoard::Write);
}

void GuildBoard::OnWake() {
    OnPulledPastEnd(list.scrollArea, this, [] { Guilds()->LoadMoreGuildBoard(); });
    noticeSlot->SelectAction.Add(this, &GuildBoard::ShowDetail);
    noticeSlot->OnEdit.Add(this, &GuildBoard::EditNotice);
}

void GuildBoard::Init() {
    Resubscribe(Guilds()->OnRefreshBoard, Ref(this), &GuildBoard::Refresh);
    Resubscribe(Guilds()->OnRefreshNotice, Ref(this), &GuildBoard::RefreshNotice);
    // Shows the data at hand first, so the board isn't blank while the request is under way.
    RefreshNotice();
    Refresh();
    Guilds()->Guild_RequestBoardList();
    Guilds()->SetNewBoard(false);
}

void GuildBoard::Refresh() {
    // Remembers the open post by its seq, since list.Show can put a different post into the same
    // row. The notice isn't in the list; RefreshNotice takes care of it.
    const auto read = openSlot && openSlot != noticeSlot ? std::optional(openSlot->Post().seq) : std::nullopt;
    // Without this, ShowDetail would take the reused row for the open one and close it.
    if (read) openSlot = nullptr;
    list.Show(Guilds()->GuildBoardList());
    for (const Ref<GuildBoardSlot>& slot : list.rows) {
        // When no post was open, read is empty and equals no seq.
        if (read == slot->Post().seq) ShowDetail(slot); // keeps the open post open when new posts arrive
        // Rows are reused and keep their handlers. A second subscription would run ShowDetail
        // twice per tap, opening the post and closing it again.
        if (!slot->SelectAction.Empty()) continue;
        slot->SelectAction.Add(this, &GuildBoard::ShowDetail);
        slot->OnEdit.Add(this, &GuildBoard::Write);
    }
}

void GuildBoard::RefreshNotice() {
    const std::string before = noticeSlot->Post().msg;
    if (const GuildData* guild = Guilds()->MyGuild()) noticeSlot->Init(guild->GuildNotice());
    // Init has just closed the slot, so an open notice must be opened again before its height is
    // measured.
    if (openSlot == noticeSlot) noticeSlot->Open(true);
    const bool isSame = noticeSlot->Post().msg == before; // the player may be reading it
    FitNotice(isSame ? noticeArea->Value() : 0);
}

/// The notice can grow at the expense of the posts below it, but leaves room for one post.
void GuildBoard::FitNotice(float scrolled) {
    static constexpr float onePost = 70, barMargin = 16, areaMargin = 4; // in pixels
    const float all = IsUpright() ? 500 : 302;
    // Upright, a slot of 120 pixels leaves 380 for the posts, while one of 600 is cut to 430 and
    // scrolls, leaving 70. In landscape the notice gets 232 at most.
    const float notice = std::min(noticeSlot->Height(), all - onePost), posts = all - notice;
    noticeArea->SetSize({noticeArea->Size().x, notice / PixelsPerUnit});
    noticeArea->SetValue(scrolled);
    Kit2dUIScrollableArea& area = *list.scrollArea;
    const auto well = area.Object().Get<Kit2dSlicedSprite>();
    well->SetDimensions({well->Dimensions().x, posts});
    area.scrollBar->scrollBarLength = (posts - barMargin) / PixelsPerUnit;
    area.SetSize({area.Size().x, (posts - areaMargin) / PixelsPerUnit});
}

void GuildBoard::ShowDetail(Ref<GuildBoardSlot> touched) {
    if (DoubleTap::IsSecondHalf()) return; // the second tap would close the post that the first one opened
    if (openSlot) openSlot->Open(false);
    // Tapping the open slot only closes it; tapping another closes the old one and opens the new.
    openSlot = openSlot == touched ? nullptr : touched;
    if (openSlot) openSlot->Open(true);
    FitNotice();
}

static constexpr int EmptyText = 262262, TooLongText = 262042;

// The commit callback checks the text, sends it only if it is fit, and returns whether it was.
// Nothing happens if the popup doesn't open.
static void OpenSheet(const std::string& shown, GuildWritingPopup::OnText commit, bool isNotice) {
    if (const auto sheet =
            As<GuildWritingPopup>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUILD_WRITING)))
        sheet->InitStr(shown, std::move(commit), isNotice);
}

void GuildBoard::Write() {
    static constexpr int hint = 262971;
    OpenSheet(cText::GetText(hint), [](const std::string& text) {
        const bool isFit = IsFitForGuild(text, {EmptyText, GuildManager::GUILD_BOARD_LENGTH_MAX, TooLongText});
        if (isFit) GuildCommands::Guild_BoardWriting(text);
        return isFit;
    }, false);
}

void GuildBoard::EditNotice() {
    const GuildData* guild = Guilds()->MyGuild();
    if (!guild) return;
    // Starts from the stored message, not from the slot's text, which has its symbols stripped or
    // is a placeholder when the message is empty.
    OpenSheet(guild->GuildNotice().msg, [](const std::string& text) {
        const bool isFit = IsFitForGuild(text, {EmptyText});
        if (isFit) GuildCommands::Guild_RequestChangeNotice(text);
        return isFit;
    }, true);
}
