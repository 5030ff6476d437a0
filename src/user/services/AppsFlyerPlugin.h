#pragma once
#include <string>

/// The second tracking service, for editions that have this option. Nothing is sent before Init, which the game doesn't
/// call.
namespace AppsFlyerPlugin {

bool IsInitialize();
void Init();

void Intro(const std::string& step); // a step of the title screen
void CompleteRegist(const std::string& step);
void TutorialStart(const std::string& step);
void LevelUp(int level); // reports the first ten levels, then fewer and fewer
void Purchase(const std::string& currency, const std::string& contentType, const std::string& contentID, float revenue,
              int quantity);
void InitiatedCheckOut(const std::string& currency, const std::string& contentType, const std::string& contentID,
                       float revenue, int quantity);
void Share(const std::string& platform, const std::string& desc);
void Invite(const std::string& desc);
void Login(const std::string& platform, bool success, const std::string& error);

void SetUserID(const std::string& userID);
void UpdateServerUninstallToken(const std::string& pushToken);

} // namespace AppsFlyerPlugin
