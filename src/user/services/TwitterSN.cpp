/*
 * Turns down the sign-in at once with a text from the game's tables, and handles the token and
 * secret for saving and for server messages.
 */
#include "user/services/TwitterSN.h"

#include "ground/core/Debugs.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/SocketInfo.h"

void TwitterSN::Init(Result callback) { callback(false, cText::GetText(RefusalTexts::NoSuchSignInHere)); }

void TwitterSN::SavePrefs() {
    config.SetCredential(Token, Secret);
    SocialNetworkInfo::SavePrefs();
}

// Adds both fields or neither, so the message stays unchanged if one is empty.
void TwitterSN::SignAuth(SocketInfo& socket, GSObject& message) {
    if (Token.empty() || Secret.empty()) return Debugs::LogError("TWITTER_TOKEN_AND_SECRET_IS_NULL_OR_EMPTY");
    message.PutByteArray("11", socket.GetEncrypt(Token));
    message.PutByteArray("12", socket.GetEncrypt(Secret));
}
