#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;

enum class ReviewOpenType : int { Soul = 0, BossPet = 1, Review = 2, FeedBack = 3 };

/// Asks whether the player likes the game, then for a review or for feedback. Open it and call RefreshTextUI when
/// ShopCommands::GetReviewItem is set and CompletedReview isn't.
class ReviewFeedbackUI : public OrvaneUIPopup {
public:
    std::string ticketFormURL; // of the help desk
    float delayTime = 0.1f;    // between the questions

    void RefreshTextUI(ReviewOpenType type);
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void onConfirm();
    void onCancel();
    void AskNext(ReviewOpenType next);
    void Finish(std::string page);

    Ref<CustomTextMesh> descText;
    Ref<CommonButton> confirmButton, cancelButton;
    ReviewOpenType reviewState = ReviewOpenType::Soul; // the question that is being answered
    RequestGuard guard;
};
