/*
 * Opens forum pages and articles through ForumService, setting its button before each opening.
 */
#include "user/services/NaverSDKHelper.h"

#include "user/services/ForumService.h"

static ForumService& Forum() {
    ForumService& forum = ForumService::Instance();
    forum.SetButton(false, 60);
    return forum;
}

void NaverSDKHelper::OpenNaverView(NaverPageType type, std::function<void()>) {
    constexpr const char* pages[] = {"home", "notice", "event", "menu", "profile"};
    const auto index = static_cast<size_t>(type);
    // The array follows the order of NaverPageType. A negative value becomes a huge size_t and so
    // also opens "home".
    Forum().OpenPage(pages[index < std::size(pages) ? index : 0]);
}

void NaverSDKHelper::OpenNaverView_Article(int id, std::function<void()>) { Forum().OpenArticle(id); }
