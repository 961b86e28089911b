#pragma once

#include "core/Lang.h"
#include "core/LocalData.h"
#include "core/windows/UIContainer.h"
#include "edition/Forward.h"

namespace app {

using namespace edition;

// The manager's account on his own server, for the services that stand in for those outside. Whoever comes with the
// same name has the same account, also after his game has forgotten everything.
class TrialAccount : public Object {
public:
    // The address is that of the server's social network.
    TrialAccount(Ref<DeviceAPI> device, std::string graphUrl);

    // In the game's language. Until it has come nobody can be asked.
    static const Lang& lang();
    static bool canAsk();
    static std::string titleOf(const std::string& service);

    std::string id() const { return std::string(_kept->data()["id"].text()); }
    std::string name() const { return std::string(_kept->data()["name"].text()); }
    std::string token() const { return std::string(_kept->data()["token"].text()); }

    // Also since the last time that the game ran.
    bool isLoggedIn(const std::string& service) const { return bool(_kept->data()["services"][service]); }
    // Asks the manager. Rejects with "cancelled" when he doesn't want to.
    Promise<> logIn(std::string service);
    // The last one that he leaves forgets who he was.
    void logOut(const std::string& service);

    // A question of that service. Rejects with "cancelled" when he says no.
    Promise<> ask(std::string service, std::string question, std::string accept);
    // Above the game.
    void show(UIContainer& window) const;

    // Asks the network for him.
    Promise<Value> graph(std::string path, Value fields = Value::record());

private:
    Promise<> askName(std::string service);

    const Ref<DeviceAPI> _device;
    const std::string _graphUrl;
    const Ref<LocalData> _kept;
};

}
