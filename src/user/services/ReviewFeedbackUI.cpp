/*
 * Leads the player through two questions and reports the answer to the server. The opening
 * question, whether Soul or BossPet, goes on to Review after a yes and to FeedBack after a no, and
 * reviewState remembers the step. Answering the second question ends in Finish, which gets the
 * page to open or an empty string.
 */
#include "user/services/ReviewFeedbackUI.h"

#include "engine/Template.h"
#include "engine/device/Device.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/TimeScheduler.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(ReviewFeedbackUI);

using enum ReviewOpenType;

void ReviewFeedbackUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("ticketFormURL", ticketFormURL);
    f("delayTime", delayTime);
    f("descText", descText);
    f("confirmButton", confirmButton);
    f("cancelButton", cancelButton);
}

void ReviewFeedbackUI::OnWake() {
    confirmButton->Init(this, &ReviewFeedbackUI::onConfirm);
    cancelButton->Init(this, &ReviewFeedbackUI::onCancel);
}

void ReviewFeedbackUI::RefreshTextUI(ReviewOpenType type) {
    struct Row {
        ReviewOpenType type;
        int question, confirm, cancel; // text ids
    };
    static constexpr Row rows[] = {
        {Soul, 264222, 264054, 264055},
        {BossPet, 264223, 264054, 264055},
        {Review, 264220, 264224, 264227},
        {FeedBack, 264221, 264225, 264227},
    };
    SetVisible(true);
    *ReviewFeedbackUI::GetReviewItem = false;
    // A type without a row leaves the old texts in place, though the window is already visible and
    // GetReviewItem cleared.
    const Row* row = std::ranges::find(rows, type, &Row::type);
    if (row == std::end(rows)) return;
    descText->SetText(cText::GetText(row->question));
    confirmButton->SetText(row->confirm);
    cancelButton->SetText(row->cancel);
}

void ReviewFeedbackUI::onConfirm() {
    // RefreshTextUI doesn't change reviewState, so a window opened with BossPet still has Soul
    // here; both take the last branch.
    if (reviewState == Review) Finish(Project::curProjectInfo()->downloadURL);
    else if (reviewState == FeedBack) Finish(ticketFormURL);
    else AskNext(Review);
}

void ReviewFeedbackUI::onCancel() {
    if (reviewState == Review || reviewState == FeedBack) Finish("");
    else AskNext(FeedBack);
}

void ReviewFeedbackUI::AskNext(ReviewOpenType next) {
    reviewState = next;
    SetVisible(false);
    TimeScheduler::Instance()->EnlistSingleTimer(delayTime, Bound(this, [this] { RefreshTextUI(reviewState); }));
}

/// Tells the server that the player has answered, and then opens the page, if there is one.
void ReviewFeedbackUI::Finish(std::string page) {
    guard.Ask(Protocol::REQUEST_REVIEW_EVENT, Keys({{"1", uint8_t{1}}}),
              [page](const Record&) {
                  *ReviewFeedbackUI::CompletedReview = true;
                  if (!page.empty()) Device::OpenUrl(page);
              },
              [this](const RequestGuard::Answer& answer) {
                  // A refusal closes the window without opening the page. Any other failure leaves
                  // it open, so that the buttons can be pressed again.
                  if (answer || answer.outcome == RequestGuard::Outcome::Refused) Close();
              });
}
