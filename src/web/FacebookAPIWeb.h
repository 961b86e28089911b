#pragma once

#include "core/Deferred.h"
#include "services/facebook/FacebookAPI.h"
#include "web/JSBridge.h"

namespace web {

// The social network through the page around the game, which shows the login and the dialogs.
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
    // Returns the ids of the recipients.
    Promise<std::vector<std::string>> request(
        std::string message, std::string data, std::vector<std::string> ids) override;
    Promise<Value> share(Post post) override;
    Promise<Value> openGraph(Story story) override;

protected:
    void construct() override;
    bool openGraphEnabled() const override { return FacebookAPI::openGraphEnabled() && _publishActionsEnabled; }

private:
    // Reports the new address of the page, and also a friend's request if the address names one.
    void urlHandler(const Value& data);
    void successLoginHandler(const Value& json);

    const Ref<JSBridge> _page;
    // Requests that the page has not answered yet. A new one of the same kind cancels the former.
    Deferred<Login> _login; // also for permissions
    Deferred<Value> _request;
    Deferred<Value> _share;
    bool _publishActionsEnabled = false; // whether stories were permitted at the last openGraph()
};

}
