#pragma once
#include "ground/core/ValueSets.h"
#include "sample/server/World.h"

/// E-mail addresses and account keys. Each has its own password, and leads to an account.
struct OtherLogins {
    struct Login {
        std::string password, accountId;
    };
    std::map<std::string, Login> byName{{"rowan@orvane.example", {"meadow123", "rowan"}}};

    /// The ids of the accounts that external accounts lead to, by service and address.
    std::map<std::pair<ePlatformType, std::string>, std::string> outside;

    /// Creates the account on first use. Refuses the login if the name or password is wrong.
    Account& Open(World& world, const std::string& name, const std::string& password);
    /// The same for an account of an external service: the first login creates an account here. Refuses an unknown
    /// token.
    Account& OpenByToken(World& world, ePlatformType kind, const std::string& token);
    /// The account's linked ways to sign in, in the client's format; -1 if there are none.
    int LinkNumber(const Account& account) const;
};

/// Ends a login by refusing it.
[[noreturn]] void RefuseLogin(const ResultCode* code);
