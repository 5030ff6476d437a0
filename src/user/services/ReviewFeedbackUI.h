#pragma once
#include "ground/core/PerHero.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;

enum class ReviewOpenType : int { Soul = 0, BossPet = 1, Review = 2, FeedBack = 3 };

/// Asks whether the player likes the game, and then for a review or feedback. If GetReviewItem is set and
/// CompletedReview isn't, open this and call RefreshTextUI.
class ReviewFeedbackUI : public OrvaneUIPopup {
public:
    inline static PerAccount<bool> CompletedReview = true; // the player has already answered
    // the player has just drawn a soul item, so it is a good moment to ask
    inline static PerAccount<bool> GetReviewItem;

    std::string ticketFormURL; // page of the customer support
    float delayTime = 0.1f;    // pause between two questions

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
    ReviewOpenType reviewState = ReviewOpenType::Soul; // the current question
    RequestGuard guard;
};
