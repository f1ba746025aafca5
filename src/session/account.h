#pragma once

#include <string>

struct Account {
    std::string username;
    std::string password;  ///< leaves the memory only in its sealed form

    bool operator==(const Account&) const = default;
};
