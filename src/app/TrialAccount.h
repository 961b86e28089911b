#pragma once

#include "core/Lang.h"
#include "core/LocalData.h"
#include "core/windows/UIContainer.h"
#include "edition/Forward.h"

namespace app {

using namespace edition;

// The manager's account on his own server, for the substitutes of external services. The same name always leads to the
// same account, even after the local data was deleted.
class TrialAccount : public Object {
public:
    // `graphUrl` is the address of the server's social network.
    TrialAccount(Ref<DeviceAPI> device, std::string graphUrl);

    // Returns whether the running game's texts are loaded. Before that, logIn(), ask() and the next two can't be
    // called.
    static bool canAsk();
    static const Lang& lang();
    // Returns the title for windows about this account: "{service}: trial account".
    static std::string titleOf(const std::string& service);

    std::string id() const { return std::string(_stored->data()["id"].text()); }
    std::string name() const { return std::string(_stored->data()["name"].text()); }
    std::string token() const { return std::string(_stored->data()["token"].text()); }

    // Whether the manager is logged in to the service. This is remembered between starts of the game.
    bool isLoggedIn(const std::string& service) const { return bool(_stored->data()["services"][service]); }
    // Asks the manager to log in, even if he already is. Rejects with "cancelled" if he declines.
    Promise<> logIn(std::string service);
    // Logs out of the service. After the last service, the stored account is deleted.
    void logOut(const std::string& service);

    // Asks a question in the name of the service. Rejects with "cancelled" if the manager declines.
    Promise<> ask(std::string service, std::string question, std::string accept);
    // Shows a window above the game.
    void show(UIContainer& window) const;

    // Calls the social network with the manager's token.
    Promise<Value> graph(std::string path, Value fields = Value::record());

private:
    Promise<> askName(std::string service); // stores the name, but doesn't log in

    const Ref<DeviceAPI> _device;
    const std::string _graphUrl;
    const Ref<LocalData> _stored;
};

}
