#include "sample/server/account/AccountBlock.h"
#include "sample/server/services/ReviewState.h"

ACCOUNT_BLOCK(Review, WriteReview) { block.WriteByte(user.account->Of<ReviewState>().isDone); }

COMMAND(REQUEST_REVIEW_EVENT) {
    if (request.GetByte("1") != 1) throw Refused{ResultCode::NOT_VALUE};
    user.account->Of<ReviewState>().isDone = true;
}
