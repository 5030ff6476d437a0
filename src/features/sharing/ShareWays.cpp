#include "features/sharing/ShareWays.h"

#include "engine/Format.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectConstants.h"
#include "ground/data/texts/cText.h"
#include "user/services/MessengerService.h"
#include "user/services/PW.h"
#include "user/services/SocialNetworkService.h"

static constexpr int PostTitleText = 269408, PostDescriptionText = 269409, InviteText = 269391;

namespace {

std::string GetImageUrl() {
    using enum ProjectType;
    const auto& publishers = ProjectSwitcher::Constants::Get()->publishers;
    const bool isMarlowe = Project::ContainProjectType(Marlowe_TH, Marlowe_SEA);
    return (isMarlowe ? publishers.Marlowe_TH : publishers.Tessary).IMAGE_URL + "share.png";
}

void Facebook_Share(const Mortal* owner, std::function<void()> onShared) {
    SocialNetworkService& network = SocialNetworkService::Instance();
    if (!network.IsInitialized()) return Debugs::LogError("Facebook Initialized Error!!");
    network.ActivateApp();
    const auto shared = [onShared](const SocialNetworkService::Answer& answer) {
        if (answer.Failed())
            Debugs::LogErrorFormat("Sharing failed: {0} (cancelled: {1})", answer.error, answer.cancelled);
        else if (!answer.postId.empty()) Debugs::LogError("A share's post id is not empty: " + answer.postId);
        else onShared();
    };
    network.ShareLink({.url = Project::curProjectInfo()->communityURL,
                       .title = cText::GetText(PostTitleText),
                       .description = cText::GetText(PostDescriptionText),
                       .pictureUrl = GetImageUrl()})
        .Then(owner, shared);
}

} // namespace

void ShareWays::Post(const Mortal* owner, std::function<void()> onShared) {
    if (Project::IsPublisherEdition()) {
        PW::onFacebookShareSuccess->RemoveOwner(owner); // so that each post is rewarded once
        PW::onFacebookShareSuccess->Add(owner, [owner, onShared] {
            PW::onFacebookShareSuccess->RemoveOwner(owner);
            onShared();
        });
        return PW::ShareToFacebook(PW::TITLE, PW::DESCRIPTION, PW::IMAGE_URL, PW::CAFE_LINK_URL);
    }
    if (SocialNetworkService::Instance().IsInitialized()) return Facebook_Share(owner, std::move(onShared));
    SocialNetworkService::Instance().Initialize().Then(owner, [=] { Facebook_Share(owner, onShared); });
}

void ShareWays::Invite(const std::string& inviteCode) {
    if (Project::IsPublisherEdition()) PW::ShareToLine(Format(PW::INVITE_MESSAGE, inviteCode));
    else MessengerService::Instance().ShareText(Format(cText::GetText(InviteText), inviteCode));
}
