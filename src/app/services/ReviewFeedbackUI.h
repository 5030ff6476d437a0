#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

enum class ReviewOpenType : int { Soul = 0, BossPet = 1, Review = 2, FeedBack = 3 };

/// Asks whether the player likes the game, then for a review or for feedback. Open it and call RefreshTextUI when
/// ShopCommands::GetReviewItem is set and CompletedReview isn't.
class ReviewFeedbackUI : public OrvaneUIControl {
public:
    void RefreshTextUI(ReviewOpenType type) { PENDING("the review window"); }
};
