#pragma once
#include "ground/core/ValueSets.h"
#include "sample/server/World.h"

/// E-mail addresses and account keys, each of which leads to an account with a password of its own.
struct OtherLogins {
    struct Login {
        std::string password, accountId;
    };
    std::map<std::string, Login> byName{{"rowan@orvane.example", {"meadow123", "rowan"}}};

    /// Whose account each outside one leads to, by its kind and its address there.
    std::map<std::pair<ePlatformType, std::string>, std::string> outside;

    /// Made on first use; refuses the login where name or password is wrong.
    Account& Open(World& world, const std::string& name, const std::string& password);
    /// The same for who has an outside account; a new one gets an account here. Refuses an unknown token.
    Account& OpenByToken(World& world, ePlatformType kind, const std::string& token);
    /// The account's linked ways to sign in, as the client counts them; -1: whatever the client thinks.
    int LinkNumber(const Account& account) const;
};

/// Ends a login with a refusal.
[[noreturn]] void RefuseLogin(const ResultCode* code);
