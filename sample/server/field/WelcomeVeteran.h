#pragma once

class User;

/// For `./play --veteran`: an account without a character gets one who has something to try in every feature. Called as
/// a client asks for its account, which bots don't.
void WelcomeVeteran(User& user);
