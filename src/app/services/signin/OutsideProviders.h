/*
 * Answers requests to outside providers with a refusal. Login and link both go through Init, so a
 * caller gets the same failure and text from all three. The provider names are aliases of one
 * class, so overloads and casts can't tell them apart.
 */
#pragma once
#include "app/services/signin/SocialNetworkInfo.h"
#include "engine/Pending.h"
#include "ground/data/texts/cText.h"

/// A provider whose outside service isn't built yet: it refuses.
class OutsideProvider : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;
    void Init(Result result) override { PENDING("outside sign-in", result(false, cText::GetText(260539))); }
    void RequestLogin(Result result) override { Init(result); }
    void RequestLink(Result result) override { Init(result); }
    // Takes no callback, so unlike the requests above it has nothing to answer.
    void RequestLogout() override {}
    void SignAuth(SocketInfo&, GSObject&) override {}
    void OpenAchievementUI() override {}
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) override {}
};

using LineSN = OutsideProvider;
using FaceBookSN = OutsideProvider;
using GooglePlaySN = OutsideProvider;
using GameCenterSN = OutsideProvider;
using PollworthSN = OutsideProvider;
using TwitterSN = OutsideProvider;
