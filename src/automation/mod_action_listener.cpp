#include "automation/mod_action_listener.h"

#include <memory>
#include <variant>

#include "automation/account_manager.h"
#include "base/not_built.h"
#include "host/client_instance.h"

void ModActionListener::perform(int actionId, const CommandParam& param) {
    const auto account = [&param]() -> const Account& { return *std::get<std::shared_ptr<Account>>(param); };
    switch (actionId) {
        case 101: client.accounts->listOpen = true; break;
        case 102: client.accounts->useAccount(account()); break;
        case 103: client.accounts->removeAccount(account()); break;
        case 104: client.accounts->listOpen = false; break;
        default: NOT_BUILT();
    }
}
