#pragma once

#include "core/Deferred.h"
#include "services/facebook/FacebookAPI.h"
#include "web/JSBridge.h"

namespace web {

// Leaves the login and the network's dialogs to the page around the game.
class FacebookAPIWeb : public FacebookAPI {
public:
    template <class... Application>
    explicit FacebookAPIWeb(Ref<JSBridge> page, Application&&... application)
        : FacebookAPI(std::forward<Application>(application)...)
        , _page(std::move(page))
    {
    }

    bool isAvailable() const override { return true; }
    Promise<Login> login(bool forceFacebookReconnection) override;
    Promise<> withPermissions(std::vector<std::string> permissions) override;
    Promise<std::vector<std::string>> request(
        std::string message, std::string data, std::vector<std::string> ids) override;
    Promise<Value> share(Post post) override;
    Promise<Value> openGraph(Story story) override;

protected:
    void construct() override;
    bool openGraphEnabled() const override { return FacebookAPI::openGraphEnabled() && _publishActionsEnabled; }

private:
    void urlHandler(const Value& data);
    void successLoginHandler(const Value& json);

    const Ref<JSBridge> _page;
    // What the page is asked for. The next one of its kind takes its place.
    Deferred<Login> _login;
    Deferred<Value> _request;
    Deferred<Value> _share;
    bool _publishActionsEnabled = false;
};

}
