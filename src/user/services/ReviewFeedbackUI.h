#pragma once
#include "ground/core/PerHero.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;

enum class ReviewOpenType : int { Soul = 0, BossPet = 1, Review = 2, FeedBack = 3 };

/// Asks whether the player likes the game, then for a review or for feedback. Open it and call RefreshTextUI when
/// GetReviewItem is set and CompletedReview isn't.
class ReviewFeedbackUI : public OrvaneUIPopup {
public:
    inline static PerAccount<bool> CompletedReview = true; // in the app store
    inline static PerAccount<bool> GetReviewItem;          // a gain after which the player may be asked for one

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
